/*
 * Lists two tester screens as samples; the audio bench gets its success status by hand, so its
 * sample needs no download to finish.
 */
namespace Starlume.Game.Tests.Testers;

internal sealed class BenchSamples : ISamples
{
    public Sample[] All =>
    [
        new("Testers/generated-levels", game =>
        {
            GeneratedLevels.Open();
            game.Settle();
        }),
        new("Testers/audio-bench", game =>
        {
            NativeAudioSamples.Open();
            GameDriver.Find<NativeAudioSamples>().status = LoadingAudioStatus.Load_Success;
            game.Settle();
        }),
    ];
}
