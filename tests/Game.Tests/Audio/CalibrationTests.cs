/*
 * Checks that the delay of an audio output is measured, stored per output and applied to the
 * player's taps. A late device is simulated by stamping each touch or key a fixed time after the
 * click has left the mixer. Calibration goes through SyncMusicPopup; BoardGame then plays a chart
 * and collects the precision of the hits. The name of the output comes from
 * AudioDevices.CurrentName, which the tests replace, and the delays lie in Prefs.
 */
using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Audio;

public sealed class CalibrationTests
{
    /// <summary>
    /// Seconds from a click's leaving the mixer until the simulated player hears it, and therefore
    /// also the delay that calibration should find.
    /// </summary>
    private const double Late = 0.15;

    private static SyncMusicPopup Popup => GameDriver.Find<SyncMusicPopup>();

    /// <summary>
    /// The key is the preference in which the delay of that kind of output is stored. The first row
    /// calibrates with the mouse, the second with the keyboard only.
    /// </summary>
    [Theory]
    [InlineData("Speakers", "NORMAL_SYNC", false)]
    [InlineData("Bluetooth Headset", "HEADSET_SYNC", true)]
    public void On_a_late_device_a_player_who_taps_by_ear_hits_perfectly_only_after_calibration(string output, string key, bool usesKeys)
    {
        float stored;
        using (var game = new GameDriver())
        {
            AudioDevices.CurrentName = () => output;
            // It would be heard over the clicks.
            PlaySongPreviewManager.Instance.PlayPreview(GameDriver.Song(102));
            Open(game);
            game.Until(static () => !Background.IsBusy);
            // Until the menu's music has faded.
            game.Run(0.5);
            var pad = game.PlaceOf("Pad");
            // The tap is stamped with the exact time at which it is due, not with that of the
            // frame which handles it, so the length of a frame does not spoil the measurement.
            var heardAt = HearNextClick(game.Host) + Late;
            while (Clock.RealTime < heardAt) game.Host.Step();
            if (usesKeys) Keys.Press("Space", heardAt);
            else Touches.Begin(Touch.MouseId, pad, heardAt);
            game.Run(0.1);
            Keys.Release("Space");
            if (!usesKeys) Touches.End(Touch.MouseId, pad);
            if (usesKeys) game.Press("Return");
            else game.Tap("done");
            // The default of -1 would show that nothing was stored, as it lies far outside the
            // tolerance of 15 ms.
            stored = Prefs.GetFloat(key, -1);
            Assert.Equal(Late, stored, 0.015);
            Assert.False(Overlays.Any);
        }

        // The control: without a delay none of the hits is perfect, so the eight perfect ones
        // below are owed to the calibration. Each call starts a game of its own, for which the
        // first one had to be closed.
        Assert.DoesNotContain(HitPrecision.PERFECT, PlayByEar(output, key, 0));
        Assert.Equal(Enumerable.Repeat(HitPrecision.PERFECT, 8), PlayByEar(output, key, stored));
    }

    [Fact]
    public void Each_output_keeps_its_own_delay_whatever_it_is_called()
    {
        using var game = new GameDriver();
        var usual = Headset.Delay;
        foreach (var (output, delay) in new[] { ("WH-1000XM4", 0.2f), ("Lautsprecher", 0.01f) })
        {
            AudioDevices.CurrentName = () => output;
            // A new output starts with the usual delay, not with the one just saved for the output
            // before it.
            Assert.Equal(usual, Headset.Delay);
            Headset.Delay = delay;
        }

        AudioDevices.CurrentName = static () => "WH-1000XM4";
        Assert.Equal(0.2f, Headset.Delay);
    }

    /// <summary>
    /// No fixed line means that the line may move. In the last row the mouse clicks 1.9 units above
    /// the line, where the same delay must hold.
    /// </summary>
    [Theory]
    [InlineData(null, 0)]
    [InlineData(0.15f, 0)]
    [InlineData(0.5f, 0)]
    [InlineData(null, 1.9f)]
    public void The_delay_holds_for_the_mouse_wherever_the_line_is_and_in_the_faster_loop(float? fixedLine, float clickAbove)
    {
        using var game = new BoardGame(BoardGame.Beats(8), configure: () =>
        {
            Headset.Delay = (float)Late;
            BoardGame.Join("AB_MOVING_PERFECT_LINE", "");
            BoardGame.Join("AB_PERFECT_LINE_OPTIMIZATION2", "");
            BoardGame.Join("AB_PERFECT_LINE_OPTIMIZATION3", "", option: 0);
            ConfigManager.Instance.configsFrb!.perfect_line_move = true;
            Prefs.SetInt("PREF_IS_FIXED_PERFECT_LINE", fixedLine == null ? 0 : 1);
            Prefs.SetFloat("PREF_PERFECT_LINE_POSITION", fixedLine ?? 0);
        });
        var core = game.Core;
        ChangeSyncLineBaseOnTouch.SetPerfectAreaPosition();
        game.Start.ShowAtLane(1);
        var height = core.cam.WorldToScreen(core.perfectLine.WorldPosition + new Vector2(0, clickAbove)).Y;
        game.PressStart();
        // Two counters are needed: played counts the hits over both loops, while note is the index
        // in HeardClicks, which also records the jingle.
        for (int played = 0, note = 0; played < 16; played++, note++)
        {
            if (played == 8)
            {
                // A jingle sounds between the loops.
                game.Host.Until(() => core.currentLoop == 1, 20, "The second loop");
                // Lets the jingle end first, so that all its clicks are counted in the next line
                // and skipped.
                game.Host.Run(2);
                note = game.HeardClicks.Count;
            }

            game.Host.Until(() => game.HeardClicks.Count > note && Clock.RealTime >= game.HeardClicks[note] + Late, 20, $"Note {played}");
            var lane = core.activeTiles.First(tile => !tile.isHit).lane;
            // Adding 0.5 aims at the middle of the lane.
            var place = new Vector2((lane + 0.5f) * Screen.Width / GamePlayCore.MAX_LANE, height);
            Touches.Begin(Touch.MouseId, place, game.HeardClicks[note] + Late);
            game.Host.Step(2);
            Touches.End(Touch.MouseId, place);
        }

        // Makes sure that the second loop really was faster, without which the perfect hits would
        // prove less.
        Assert.True(core.CurrentScale > 1);
        Assert.Equal(Enumerable.Repeat(HitPrecision.PERFECT, 16), game.Hits);
    }

    [Fact]
    public void Step_buttons_step_once_then_repeat_and_a_changed_value_is_kept_only_when_the_player_says_so()
    {
        using var game = new GameDriver();
        Prefs.SetFloat("NORMAL_SYNC", 0.1f);
        // Opening the popup must turn this 1 into 3, as checked below.
        Prefs.SetInt("HEADSET_LIMIT", 1);
        Open(game);
        Assert.Equal(("0.100 s", 3), (GameDriver.TextOf("SyncMusicPopup/Delay/value"), Prefs.GetInt("HEADSET_LIMIT")));

        var more = game.PlaceOf("more");
        Touches.Begin(1, more);
        game.Run(0.2);
        game.Host.Tap(game.PlaceOf("less"), id: 2);
        game.Run(0.1);
        // A step is 0.005. Holding "more" for this short time and tapping "less" with a second
        // finger comes to one step up in all, from 0.100 to 0.105.
        Assert.Equal(0.105f, Popup.currentValue, 0.0001f);
        game.Run(4);
        Touches.End(1, more);
        game.Run(0.1);
        // The long hold has repeated the step up to the limit and not beyond it.
        Assert.Equal(Popup.maxValue, Popup.currentValue);
        game.Press("Tab");
        UiFocus.Select(GameDriver.Find("less"));
        game.Press("Return");
        Assert.Equal(Popup.maxValue - 0.005f, Popup.currentValue, 0.0001f);

        game.Press(Keys.Back);
        game.Tap("Confirm/no");
        Assert.Equal((0.1f, false), (Headset.Delay, Overlays.Any));

        Open(game);
        // After a reset there is nothing to confirm: Back closes the popup at once and the stored
        // 0.1 stays.
        game.Tap("reset");
        game.Press(Keys.Back);
        Assert.Equal((0.1f, false), (Headset.Delay, Overlays.Any));

        Open(game);
        game.Tap("less");
        game.Press(Keys.Back);
        game.Tap("Confirm/yes");
        // One step down from 0.1, stored only because the question was answered with yes.
        Assert.Equal(0.095f, Headset.Delay, 0.0001f);
    }

    [Fact]
    public void The_click_stays_silent_while_the_window_is_away()
    {
        using var game = new GameDriver();
        Open(game);
        Popup.OnAppFocus(false);
        Popup.OnAppPause(true);
        game.Run(1);
        Assert.False(Popup.audioSource.IsPlaying);
        // The return of the focus alone must bring the click back, since no end of the pause is
        // reported here.
        Popup.OnAppFocus(true);
        game.Run(0.3);
        Assert.True(Popup.audioSource.IsPlaying);
    }

    [Fact]
    public void External_outputs_are_reported_and_the_current_one_is_read_again_a_second_after_the_last_change()
    {
        using var game = new GameDriver();
        var events = EventLog.Listen();
        List<AudioDeviceInfo> added = [];
        AudioDeviceDetector.Instance.OnAudioDeviceAdded += added.Add;
        var output = "Built-in Audio";
        // The lambda reads the variable at each call, so assigning it below changes the current
        // output without any report.
        AudioDevices.CurrentName = () => output;

        AudioDevices.Report(output, isConnected: true);
        game.Run(0.6);
        // The semicolon is to become a comma, and the emoji, which takes two chars, a single
        // question mark.
        AudioDevices.Report("Ear;buds \U0001F3A7", isConnected: true);
        output = "Earbuds";
        game.Run(0.6);
        Assert.Equal([new AudioDeviceInfo(AudioDeviceType.Bluetooth, "Ear,buds ?", "TYPE_BLUETOOTH_A2DP")], added);
        // The last change was 0.6 s ago, so the old name still stands although 1.2 s have passed
        // since the first report. Another 0.6 s later the waiting time is over and the new name is
        // read.
        Assert.Equal("internal." + Device.Model, AnalyticsHelper.GetAudioDeviceInfo());
        game.Run(0.6);
        Assert.Equal("bluetooth.Earbuds", AnalyticsHelper.GetAudioDeviceInfo());

        AudioDevices.Report("Monitor (HDMI)", isConnected: false);
        game.Expect("cant parse param");
        AudioDeviceDetector.Instance.OnAudioDeviceAddedAndroid("no type");
        game.Run(0.1);
        var reported = events.Events.Where(logged => logged.Name.StartsWith("extaudio")).Select(
            logged => logged.Name + " " + logged["type"]);
        // Neither the built-in output nor the text that cannot be parsed leaves an event.
        Assert.Equal(["extaudio_connect bluetooth", "extaudio_disconnect wire"], reported);
    }

    private static void Open(GameDriver game)
    {
        game.Open(Scenes.SyncMusicPopup);
        // The popup can be found before it is ready; the tests go on only once it has started
        // moving.
        game.Until(() => Popup.startMoving);
    }

    /// <summary>Returns the real time at which the next click begins in the mixer's output.</summary>
    private static double HearNextClick(Headless host)
    {
        var time = Clock.RealTime;
        double? click = null;
        // Buffers hold left and right samples in turn, so each step of two moves the time on by
        // one sample period. Only the left channel is compared, and ??= keeps the first sample
        // above 0.1. The count starts from the time at which listening began, so no buffer may be
        // missed.
        AudioOutput.Listener = stereo =>
        {
            for (var i = 0; i < stereo.Length; i += 2, time += 1.0 / Mixer.Frequency)
                if (Math.Abs(stereo[i]) > 0.1f) click ??= time;
        };
        host.Until(() => click != null, 2, "A click");
        return click!.Value;
    }

    /// <summary>Presses the next tile's key at the moment when its note is heard.</summary>
    private static List<HitPrecision> PlayByEar(string output, string key, float delay)
    {
        using var game = new BoardGame(BoardGame.Beats(8), configure: () => Prefs.SetFloat(key, delay));
        AudioDevices.CurrentName = () => output;
        game.PressStart();
        for (var note = 0; note < 8; note++)
        {
            game.Host.Until(() => game.HeardClicks.Count > note && Clock.RealTime >= game.HeardClicks[note] + Late);
            // The first tile not yet hit tells the lane, and LaneKeys the key that belongs to it.
            var lane = LaneKeys.Chosen[game.Core.activeTiles.First(tile => !tile.isHit).lane];
            Keys.Press(lane, game.HeardClicks[note] + Late);
            game.Host.Step(2);
            Keys.Release(lane);
        }

        return game.Hits;
    }
}
