using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class LogTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Before_the_filter_stands_everything_is_printed_and_then_only_enabled_tags()
    {
        LogV2.Log("ads", "early");
        Prefs.SetString(LogV2.DEBUG2_PREFS, "iap:ads");
        LogV2.Init(null, showAllDefault: false);
        LogV2.Log("other", "hidden");
        LogV2.LogWarning("ads", "shown");
        LogV2.Log("other", "verbose", verbose: true);
        Assert.Equal(
        [
            "Info: <b><color=#0000ffff>[ads]               </color></b>early",
            "Warning: <b><color=#a52a2aff>[ads]               </color></b>shown",
            "Info: <b><color=#0000ffff>[other]             </color></b>verbose",
        ], _world.Log);
    }

    [Fact]
    public void Collected_lines_come_out_as_one()
    {
        LogV2.LogAppend("ignored", endLine: false);
        LogV2.Init(["x"], showAllDefault: true);
        LogV2.LogAppend("a", endLine: false);
        LogV2.LogAppend("b", endLine: true);
        LogV2.LogEnd(LogType.Log, "x", verbose: false);
        LogV2.LogEnd(LogType.Assert, "x", verbose: false);
        Assert.EndsWith("</b>a\nb\n\n\n\n\n", Assert.Single(_world.Log));
        Assert.Equal("x", Prefs.GetString(LogV2.DEBUG2_PREFS));
    }

    [Fact]
    public void A_viewer_gets_the_printed_lines_and_who_wrote_them()
    {
        _world.Expect("[ads]");
        var lines = new List<Util.LogMessage>();
        Util.Logger.onLog += lines.Add;
        new Node("Log").Add(new LogV2Helper { NGTLog = true });
        _world.Step();
        LogV2.LogError("ads", "hidden");
        LogV2.LogError("ads", 12, verbose: true);
        var line = Assert.Single(lines);
        Assert.Equal(("ads", "12", LogType.Error), (line.CategoryName, line.Text, line.LogType));
        Assert.StartsWith(nameof(A_viewer_gets_the_printed_lines_and_who_wrote_them), line.StackTrace);
    }
}
