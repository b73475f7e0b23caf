/*
 * Drives the audio bench through its buttons, then the native player behind it directly. The first
 * test goes through the screen: a native load must fail until the download has succeeded, after
 * which the sound plays first as a clip and then natively. The second skips the screen and loads
 * by path, pumping the headless host until the callback answers. The players are shared instances,
 * so each step starts from the state the previous one left.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Testers;

public sealed class AudioBenchTests
{
    [Fact]
    public void The_bench_plays_a_download_as_a_clip_and_natively_and_is_silent_once_closed()
    {
        using var game = LocalServices.StartGame();
        NativeAudioSamples.Open();
        var (bench, control) = (GameDriver.Find<NativeAudioSamples>(), ZelSoundControl.Instance);
        game.Expect("File Not Exists");
        game.Tap("nativeSample");
        Assert.Equal(("Load_Fail", false), (GameDriver.TextOf("info"), bench.groupUIControl.Active));

        game.Tap("download");
        game.Until(() => bench.status == LoadingAudioStatus.Load_Success);
        Assert.Equal((true, 0f), (control.IsPlaying(), control.audioSource!.Volume));
        game.Tap("seekClip");
        game.Tap("pauseClip");
        Assert.Equal((false, 1f), (control.IsPlaying(), control.audioSource.Volume));
        Assert.InRange(control.GetTimeInPlayNow(), 10, 12);

        game.Tap("nativeSample");
        game.Tap("toggleNative");
        game.Until(() => SP.isPlaying);
        game.Tap("nativeInfo");
        Assert.Matches(@"^Info:\d+,1,True$", GameDriver.TextOf("info"));

        game.Press("Escape");
        Assert.False(SP.isPlaying || control.IsPlaying());
    }

    [Fact]
    public void A_packaged_file_is_cached_and_a_failed_load_leaves_nothing_behind()
    {
        using var host = new Headless();
        var (player, control) = (ZelNativeAudio.Instance, ZelSoundControl.Instance);
        player.SetActiveLog(false);
        Assert.Equal((1f, 1f, 0f, false),
            (player.GetClipLength(), player.GetCurrentVolume(), player.GetCurrentTimeInClip(), player.IsPlay()));

        Assert.False(Load("jar:file:///nowhere/missing.mp3"));
        Assert.False(FileUtilities.IsFileExist("Zel_Native_missing.mp3"));
        Assert.True(Load("jar:file://" + BuiltIn.FileOf("Firstsnow.mp3")));
        Assert.False(Load("missing.mp3"));
        // The failed load also drops Firstsnow, which had loaded just before.
        Assert.False(player.IsLoadedSP());

        // The command comes before the file is decoded.
        player.ReleaseOldData();
        Assert.True(player.LoadMusicPlayer(FileUtilities.GetWritablePath("Zel_Native_Firstsnow.mp3")));
        // The start is in milliseconds: 4 seconds plus 2 seconds run at half speed gives the 5
        // seconds read below.
        player.PlayAtPostion(4000, 0.5f, 0.5f);
        host.Until(player.IsPlay);
        host.Run(2);
        Assert.Equal(5, player.GetCurrentTimeInClip(), 0.1);
        Assert.Equal(0.5f, player.GetCurrentVolume());

        bool Load(string path)
        {
            // Stays null until the callback comes, so a load that answers false is told apart from
            // one still running.
            bool? result = null;
            control.LoadNativeMusicFromPath(path, isLoaded => result = isLoaded);
            host.Until(() => result != null);
            return result!.Value;
        }
    }
}
