using Starlume.Engine;

namespace Starlume;

/// <summary>Shows friends' best scores on the notes where the player is about to pass them, and the next one on a banner.</summary>
public sealed class ProgessFriendPoint : Component
{
    /// <summary>Prepares the markers of a game.</summary>
    public void Init() { }

    /// <summary>Puts a friend's picture on a short note when it is due.</summary>
    public void GetFriendToShow(Component notesCheck) { }

    /// <summary>The score has changed.</summary>
    public void UpdateProgress() { }
}
