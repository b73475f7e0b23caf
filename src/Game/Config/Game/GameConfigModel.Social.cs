namespace Starlume;

public sealed partial class GameConfigModel
{
    public int levelShowOnboarding = 4;
    public bool enableSwichPlayBtnHome = true;
    public long TIME_DISCONNECT_ALLOW = 1800; // seconds of allowed disconnection
    public bool enableTips; // tips on the home screen
    public List<string>? tipsKey; // localization keys of the tips
    public int scoreRangeForShowFriend = 10; // friends' score markers in a game
    public int tilesRangeForShowNextFriend = 5;
    public int minScoreForShow = 100;
    public float throwTimeOnline = 40f; // time-out read by the battle result screen
    public int fanpageClick = 1;
    public bool isShowProgressScoreInGame = true;
    public bool isEnableMakingOnline = true; // battle matchmaking
    public bool onAutoModeOnline = true;
    public bool isShowElo = true; // Elo shown in battle lists
    public int levelShowOnboardingOnline = 9;
}
