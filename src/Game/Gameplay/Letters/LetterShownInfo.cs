namespace Starlume;

/// <summary>Where a letter stands on its tile.</summary>
public enum LetterPosition { CENTER, LEFT, RIGHT, TOP, BOTTOM }

/// <summary>A letter that was put on a tile.</summary>
/// <param name="index">Into <see cref="GamePlayCore.letters"/>.</param>
/// <param name="timeAppear">When its tile reaches the line, in seconds of the loop.</param>
public sealed record LetterShownInfo(int index, string letter, float timeAppear, LetterPosition position);
