namespace Starlume;

/// <summary>Which steps the first run of a new player has.</summary>
public sealed class TutorialFlowConfig
{
    public bool genreSelect;
    public bool newSong1m;
    public bool phases;
    public bool freeRecmd;
    public bool skipTutorial;
    public bool freeRevive;
    public int resultScreen;

    public bool NeedRearrange => genreSelect || freeRecmd;
}
