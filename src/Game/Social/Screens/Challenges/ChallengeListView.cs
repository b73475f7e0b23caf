using Starlume.Engine;

namespace Starlume;

/// <summary>The three daily challenges with their best scores (template "Boards/Challenges").</summary>
public sealed class ChallengeListView : Component
{
    public List<ChallengeItemView_UI> items = [];

    /// <summary>The challenge whose board was asked for last.</summary>
    [NotAuthored] public string keyChallenge = "";

    [NotAuthored] public int currentTotalUser;

    public static ChallengeListView? Instance { get; private set; }

    public override void OnEnable()
    {
        Instance = this;
        UntilDisabled(() => Instance = Instance == this ? null : Instance);
        this.Listen(MessageBusType.LogedintoServer, Fetch);
        this.Listen(MessageBusType.LanguageChanged, ShowScores);
        Fetch();
    }

    /// <summary>The entries have put up their placeholders by now.</summary>
    public override void OnStart() => ShowScores();

    private void Fetch()
    {
        ChallengeScores.Fetch(items.ConvertAll(item => item.Node.Name), WhileEnabled<Dictionary<string, object>?>(_ => ShowScores()));
        ShowScores();
    }

    private void ShowScores()
    {
        foreach (var item in items)
        {
            item.SetWordBestScore(ChallengeBestScore.World.GetBestScoreByType(item.itemMode).ToString("N0"));
            item.SetYouBestScore(ChallengeBestScore.Mine.GetBestScoreByType(item.itemMode).ToString("N0"));
        }
    }
}

/// <summary>The challenges as a page of the older merged menu.</summary>
public sealed class ChallengeListSceneController : Component
{
    public AnimHorizontal anmSwich = null!;
}

/// <summary>The challenges as a page over the home.</summary>
public sealed class ChallengePopup : StateView;

/// <summary>The song list's row that leads to the challenges.</summary>
public sealed class ChallengeRow : Component
{
    [Bindable]
    public void Open() => ViewFramework.OpenPopup(nameof(ChallengePopup));
}
