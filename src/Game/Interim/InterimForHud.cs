// What the bar and the continue popup ask of others; see Interim.cs.
namespace Starlume.Interim;

internal static class PlaylistManager
{
    public static bool IsPlayingPlaylistMode => false;
}

internal static class HudAnswers
{
    extension(AudioEffectManager manager)
    {
        public void PlayStarCrownShow() { }
    }
}
