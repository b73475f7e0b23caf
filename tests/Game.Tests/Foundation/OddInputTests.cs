/*
 * Feeds extreme numbers to the time helpers and numeric text to an enum setting, and expects a
 * harmless fallback instead of an exception.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Values from preferences and services that are well-formed but out of range.</summary>
public sealed class OddInputTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("-99999999999999")]
    [InlineData("9000000000000000000")]
    public void A_time_stamp_out_of_range_counts_as_now(string stamp)
    {
        Assert.Equal(0, TimeHelper.GetDifferenceDayBetweenTimestampsWithNow(stamp));
        // The clock is read before and after, so the answer is pinned to "now" without a
        // tolerance.
        var before = Clock.Now;
        var answer = new WorldTimeServer().HandleResponse($"id=\"serverTimeStamp\" value=\"{stamp}\"");
        Assert.InRange(answer, before, Clock.Now);
    }

    /// <summary>
    /// .NET's enum parsing accepts digits, even for undefined values, so numeric text has to be
    /// turned away separately.
    /// </summary>
    [Theory]
    [InlineData("3")]
    [InlineData("99")]
    public void A_number_is_no_haptic_type(string text) =>
        Assert.Equal(HapticType.None, JsonMapper.General.Read<DefaultConfig>($$"""{"enable_haptic_tile":"{{text}}"}""").hapticTileType);
}
