/*
 * Lists the best players of one challenge and sizes its area to the number of rows. OnSet settles
 * the key, then HandleLeaderBoard resets the page and asks ChallengeScores for that key, and Show
 * fills the rows from the answer. A sign-in while the popup is open runs the same path again with
 * the same key.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Today's best players of one challenge: the one whose key it is opened with, or else the one chosen in the list.</summary>
public sealed class DailyLeaderBoardPopup : StateView
{
    private const float RowHeight = 84;
    private const float MessageHeight = 280;
    /// <summary>
    /// Three rows take 252; seven would need 588 and are held at 540.
    /// </summary>
    private const float MostHeight = 540;

    public List<DailyLeaderBoardItem_UI> listTopRank = [];
    public Node messWaiting = null!;
    public Node loadingAnm = null!;
    public UiText lblTitle = null!;
    public Sprite default_avatar = null!;
    public UiText challengeName = null!;
    public UiLayoutItem area = null!;
    public Node nobody = null!;
    public Node signIn = null!;

    private string _key = "";

    public List<UserCollectChallengeModel> m_topUser { get; private set; } = [];

    public override void OnEnable() => this.Listen(MessageBusType.LogedintoServer, HandleLeaderBoard);

    public override void OnSet(object? data)
    {
        // The key comes from the data, then from the list's last choice. If the result is empty,
        // the beginner challenge is used.
        _key = data as string ?? ChallengeListView.Instance.IfAlive()?.keyChallenge ?? "";
        if (_key.Length == 0) _key = ChallengeScores.KeyOf(GAME_PLAY_MODE.CHALLENGE_BEGINNER);
        challengeName.Key = "challenge." + _key;
        HandleLeaderBoard();
    }

    /// <summary>
    /// Hides the old rows and messages before fetching, so results from an earlier key or sign-in
    /// are not seen beside the loading sign.
    /// </summary>
    public void HandleLeaderBoard()
    {
        foreach (var row in listTopRank) row.Node.Active = false;
        LogV2.Log("HandleLeaderBoard");
        area.Preferred = new(-1, MessageHeight);
        loadingAnm.Active = true;
        messWaiting.Active = false;
        nobody.Active = false;
        signIn.Active = FacebookManager.CanLogin && !PlayerDataService.Instance.IsLoginedFacebook();
        GetDailyBestScore();
    }

    public void GetDailyBestScore() => ChallengeScores.Fetch([_key], WhileEnabled<Dictionary<string, object>?>(Show));

    [Bindable]
    public void LoginFacebook()
    {
        AnalyticsHelper.LogFBLoginClick("ldb");
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void CloseThisPopUp() => Close();

    /// <summary>
    /// A null answer leaves the rows hidden and shows messWaiting instead.
    /// </summary>
    private void Show(Dictionary<string, object>? answer)
    {
        loadingAnm.Active = false;
        messWaiting.Active = answer == null;
        if (answer == null) return;
        // Takes the first two parts around "-": "3-7" passes "3" and "7" to the text. Without a
        // dash the title stays as it is.
        if ((answer.GetValueOrDefault("leftDay") as string)?.Split('-') is [var first, var second, ..])
            lblTitle.SetKey("201", first, second);
        m_topUser = ChallengeScores.RowsOf(answer.GetValueOrDefault(_key));
        nobody.Active = m_topUser.Count == 0;
        area.Preferred = new(-1, nobody.Active ? MessageHeight : Math.Min(MostHeight, RowHeight * m_topUser.Count));
        // The rows are fixed in number: spare ones are hidden, and players beyond the last row are
        // not shown.
        for (var i = 0; i < listTopRank.Count; i++)
        {
            listTopRank[i].Node.Active = i < m_topUser.Count;
            if (i >= m_topUser.Count) continue;
            if (string.IsNullOrEmpty(m_topUser[i].linlAvatar)) m_topUser[i].avatar = default_avatar;
            listTopRank[i].InitUI(i + 1, m_topUser[i]);
        }
    }
}
