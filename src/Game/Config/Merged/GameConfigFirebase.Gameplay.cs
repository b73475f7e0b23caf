namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public int maxMultiplier; // cap of the score multiplier
    public string? newGameplayConfig; // JSON of the gameplay-mechanics record
    public string? longNoteHaptic; // long-note haptic JSON
    public float volumeSfx = 0.6f;
    public int startingPriceToContinue = 5; // the n-th continue of a game costs this many diamonds times n
    public int maxDiamondPerGame = 5;
    public int maxContinuePerGame = 4; // continues (revives) allowed per game
    public bool improveContinue = true; // improved continue popup
    public List<float> valueContinue = [0.8f, 0.8f, 0.8f, 0.8f]; // read by the challenge gameplay's continue test
    public bool isActiveBoxEvent = true; // bonus box tiles
    public float countdownTimeContinue = 5f; // seconds of the continue popup countdown
    public float reduceTimeContinue = 1f; // seconds taken off the countdown by a background tap
    public bool activeBestScore; // best-score marker on the tiles
    public int numRewardAdsForCheckPoint; // rewarded ads needed at a checkpoint tile
    public InteractiveOnboarding interactiveOnboarding = new(); // VIP interactive onboarding
    public LoadingScreenConfig loadingScreenConfig = new(); // song loading screen icons
    public float maxTileHit = 2f;
    public bool enableStarCrownBar = true; // star and crown bar
    public HighValueUserConfig highValueUserContinueConfig = new(); // high-value player test of the continue popup
    public ThemeShopConfig themeShopConfig = new(); // theme shop switches
    public bool showFSForEndlessMode = true; // full-screen ad before the endless-mode offer
    public AdSongFail ad_song_fail = new(); // ad after a failed song
    public bool star_sfx_enable = true;
    public bool UsingIconAdsNew = true; // new ad icon on revive tiles and song cards
    public bool perfect_line_move = true; // the perfect line follows the touches
    public bool fever_vfx_on = true; // fever effects
    public AccuracyTextConfig accuracyTextConfig = new(); // judgement texts and perfect-streak steps
    public int auto_start_tutorial = 137; // tutorial onboarding start setting
}
