/*
 * Tests the log from both ends: LogV2, which filters by tag and prints, and Util.Logger with
 * LoggerData, which hand lines to a viewer and store them by category. Text printed through LogV2
 * is read back from the world's log, while viewer lines arrive through the onLog event. LogV2.Init
 * divides the behaviour in two, so its place among the calls matters in these tests.
 */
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
        // The preference has to be written before Init, which is given no tags here and takes
        // "iap:ads" from it. Afterwards "other" is dropped unless verbose is set, which passes the
        // filter.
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
        // Text appended before Init is lost; the check below finds no trace of it.
        LogV2.LogAppend("ignored", endLine: false);
        LogV2.Init(["x"], showAllDefault: true);
        LogV2.LogAppend("a", endLine: false);
        LogV2.LogAppend("b", endLine: true);
        LogV2.LogEnd(LogType.Log, "x", verbose: false);
        // This second end must print nothing, since Assert.Single accepts exactly one line.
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
        // The helper passes lines on only once it stands in the world, hence the step before
        // logging. The line without verbose does not reach the viewer.
        new Node("Log").Add(new LogV2Helper { NGTLog = true });
        _world.Step();
        LogV2.LogError("ads", "hidden");
        LogV2.LogError("ads", 12, verbose: true);
        var line = Assert.Single(lines);
        Assert.Equal(("ads", "12", LogType.Error), (line.CategoryName, line.Text, line.LogType));
        // The expected text stops before the line number, so editing this file does not break the
        // test.
        var caller =
            $"{GetType()}:{nameof(A_viewer_gets_the_printed_lines_and_who_wrote_them)}() (at tests/Game.Tests/Foundation/LogTests.cs:";
        Assert.StartsWith(caller, line.StackTrace);
    }

    [Fact]
    public void The_store_filters_and_colours_by_category_also_after_loading()
    {
        var store = new Util.LoggerData();
        Util.Logger.onLog += store.Log;
        Util.Logger.EnableDebugLog = true;
        // Logged first so that "Console" becomes category 0; c1 to c32 then take 1 to 32.
        EngineLog.Warning("from the engine");
        Util.Logger.EnableDebugLog = false;
        EngineLog.Warning("not recorded");
        for (var i = 1; i <= 32; i++) Util.Logger.Error("text", $"c{i}");
        // Bits 0 and 2 select Console and c2. Index 32 lies beyond the 32 bits, and c32 appears
        // along with bit 0, as in C# an int shifted by 32 is shifted by 0.
        store.CurrentCategoryMask = 0b101;

        foreach (var data in new[] { store, JsonMapper.General.Read<Util.LoggerData>(JsonMapper.General.Write(store)) })
        {
            Assert.Equal(["Console", "c2", "c32"], data.GetMaskedLogMessages().Select(message => message.CategoryName));
            // Only the three shown messages are counted, two errors and one warning, not all 33.
            Assert.Equal([2, 0, 1, 0, 0], data.LogCounter.LogCount);
            // c1 and c11 share a colour because the palette repeats; Console and unknown names
            // have fixed ones.
            Assert.Equal(
                [Color.White, Util.LoggerData.Colors[0], Util.LoggerData.Colors[0], Color.Black],
                new[] { "Console", "c1", "c11", "unknown" }.Select(data.GetCategoryColor));
        }
    }
}
