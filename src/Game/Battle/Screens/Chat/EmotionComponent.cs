using Starlume.Engine;

namespace Starlume;

/// <summary>What a player's card can show. The numbers are sent.</summary>
public enum EmotionType { Cry = 0, Laughing = 1, Comon = 2, Angry = 3 }

/// <summary>The pauses between a card's emotions, and how far they have run, in seconds.</summary>
public sealed class EmotionComponent : Component
{
    public float PassCooldown = 3;
    public float FirstPlaceCooldown = 10;
    public float NotFirstPlaceCooldown = 15;
    public float TimeInFirstPlace = 10;
    public float TimeNotInFirstPlace = 15;

    /// <summary>Whom the card shows.</summary>
    [NotAuthored] public string CurrentSid = "";

    // These run down to 0.
    [NotAuthored] public float CurrentPassCooldown;
    [NotAuthored] public float CurrentFirstPlaceCD;
    [NotAuthored] public float CurrentNotFirstPlaceCD;

    /// <summary>Counted since the last emotion for the player's place.</summary>
    [NotAuthored] public float RankTimer;
}

/// <summary>Where a card draws its emotions. The animator's clips bear the names of <see cref="EmotionSystem"/>'s triggers.</summary>
public sealed class EmotionGFXComponent : Component
{
    public ClipPlayer animator = null!;
}
