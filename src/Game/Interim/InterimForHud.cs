// What the bar and the continue popup ask of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

internal sealed class StarCrownManager : MonoSingleton<StarCrownManager>
{
    public static Action<int, bool>? onStarChange;
    public static Action? onTileRemoved;
    public int[] pointToNextStar = new int[7];

    public void UpdateStar(int star, bool manual)
    {
        onStarChange?.Invoke(star, manual);
        MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, star));
    }
}

internal static class StarCrown3DController
{
    public static Action? OnRunEffectComplete;
    public static bool IsAnimStarCrown3D => false;
}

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
