/*
 * Defaults for split tests and their options, kept as mutable instance fields that stand until
 * something assigns over them. Each percentage list that has a default adds up to 100, for example
 * 82 + 6 + 6 + 6 in the smoothness split.
 */
namespace Starlume;

public sealed partial class GameConfigModel
{
    public List<string> localizeConfigSong = [];
    public List<int> listPercenABTestBtnPlayHome = [50, 50];
    public List<ConfigCoinData> dataCoinAbtest = [];
    public List<int> listPercenABTestOnBoardingSonglist = [50, 50];
    /// <summary>
    /// Null until assigned, unlike the lists with defaults, so a reader has to check it before
    /// indexing.
    /// </summary>
    public List<int>? listPercenABTestConfigSong2;
    public List<float> listPercenABTestVideoOnboarding = [0f, 50f, 50f];
    public List<string>? listConfigSong2;
    public List<float> listVolumeOP2 = [0.75f, 1f, 1f, 0.75f, 0.625f, 0.5f, 0.25f, 0f]; // volume steps of the smoothness test
    public List<int> listABSmooth = [82, 6, 6, 6]; // split of the smoothness test
    public List<int> abTestPercent_Aug2Themes = [80, 5, 5, 5, 5]; // split of the theme test
    public int defaultThemes = -1;
    public int abTestChangePitchGameplay = -1;
    public int abTestChangePitchGameplayPercent = 100;
    public int defaultAbFriendInGame = -1;
    public int percentShop = -1;
}
