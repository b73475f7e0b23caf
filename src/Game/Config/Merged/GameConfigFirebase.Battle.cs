namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public bool showSongRewardInBattleResult; // song reward on the battle result
    public string newParseUrl = Deployment.Backend;
    public string newBattleUrl = Deployment.Battle;
    public string newShareUrl = Deployment.Share; // result sharing
    public string newRankingUrl = Deployment.Ranking;
    public int idxLeaderBoard = 4;
    public int rubyForOnline = 1; // diamonds to join a battle
    public string FAN_PAGE_URL = Deployment.FanPage; // page opened by the like buttons
    public int rubyForLikePage = 20;
    public int scoreToDropDiamond = 450;
    public int rubyOpenGame = 10;
    public List<int> coinForOnlie = [200, 100, 0, 0]; // battle rewards by place
    public List<int> pointForRankBattle = [100, 50, 30, 10]; // rank points by place
    // Backend SDK server settings
    public ParseServerConfig serverParseConfig = new() { timeout = 10f, serverList = [new() { serverUrl = Deployment.Backend }] };
    public sr_config sr_config = new();
    public SignInWithAppleConfig signInWithAppleConfig = new()
    {
        enableSignIn = true,
        enableServer = true,
        serverConfig = new() { serverList = [new() { serverUrl = Deployment.Backend }] },
    };
    public GameSpinoffConfig spinoffConfig = new(); // spin-off game settings
    public bool UpdateCreateUser;
}
