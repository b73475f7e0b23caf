namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public ABDecadeTutorial? decadeTutorial; // A/B tutorial variant record
    public KWRConfig? KwrConfig; // catalogue-service switch record, used when no catalogue test option applies
    public string? freeVipOfferCondition; // condition text of the free-VIP-offer segment
    public TutorialFlowConfig? TutorialFlow; // tutorial flow settings
    public List<float> abtestexpValueok = [0.2f, 0.2f, 0.2f];
    public List<int> abtestexp = [70, 15, 15];
    public List<float> abtestexpValue = [1f, 2f, 3f, 2f, 2f, 2f, 1f, 1f, 1f];
    public List<AbTestModel> listAllAbtest = [];
    // Versioned lists of A/B tests; the running list is the entry whose dataVersion is 2 (GetListAllAbtest)
    public List<AbtestVersionModel> listAllAbtest_2019Jan2 = [];
    public List<AbtestVersionModel> listAllAbtest_Jun2_hotUpdate = [];
    public ABConfigData? configDataABTest;
}
