namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public List<int> coins_exchange_prices = [10, 100, 500]; // prices of the coin exchange packages
    public List<int> lives_exchange_prices_coin = [500, 900, 1800];
    public int secondsPerLife = 300;
    public int numNotesStartAnalytic = 50; // carried only
    public float noteBadPercent = 0.3f; // carried only
    public int expOverMax = 90; // experience step past the last level
    public int valueExpPerScore = 10;
    public bool enableDoubleExpMar1 = true; // carried only
    public int levelShowDoubleExpMar1 = 9; // carried only
    public int timeForDoubleEXPMar1 = 2; // carried only
    public List<int> DailyAdOfferReward = [5, 500, 30]; // daily ad offer reward values
    public bool isContinueByContinueItem; // daily bonus gives continue items
    public int cacheItemClaimedRewardLevel = 1;
    public int cacheLevelItemRewardShow; // level-reward row to show
    public int coinRewardWhenOffContinueItemInDailyBonus = 100; // coins given instead when continue items are off
    public bool isActiveDailyBonus; // daily bonus entry on the home
    public bool enableSOTDPopup; // carried only
    public FSProgressionModel fs_progression = new(); // progression chest of full-screen ads
    public ResultScreenOrder result_screen_order = new(); // carried only
    public AdMegaReward ad_mega_reward = new(); // mega chest by ads and its reward
    public MegaReward mega_reward = new();
    public SongProgressModel song_reward_progression = new(); // coin progression of finished songs
    public TimeBasedRewardModel time_based_reward = new(); // carried only
    public RatingModel rating_pop_up = new(); // rating popup pacing
}
