/*
 * Presents one daily challenge and starts its song or opens its board. The song is looked up in
 * the catalogue by typeSong, while the node's name is the key sent to the server and handed to the
 * board. ChallengeListView supplies the scores through the two setters, and also holds the chosen
 * key that the board popup reads.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// One daily challenge: its song, the best scores, and buttons to play it and to see its board. The node's name is its key.
/// </summary>
public sealed class ChallengeItemView_UI : Component
{
    private const string Placeholder = "[score]";
    private const int AssumedPlayers = 100_000;

    public GAME_PLAY_MODE itemMode = GAME_PLAY_MODE.CHALLENGE_BEGINNER;

    /// <summary>The first song of the catalogue with this label is the challenge.</summary>
    public string typeSong = "";

    public UiText? lbWordBestValue;
    public UiText lbYourBest = null!;
    public Scenes popupScene = Scenes.DailyLeaderBoard;
    public SongCover cover = null!;
    public UiText songName = null!;
    public UiButton play = null!;

    /// <summary>Leads to the places.</summary>
    public Node? board;

    /// <summary>
    /// Looked up on each use; null while the catalogue is missing.
    /// </summary>
    private ConfigSongDataItem? Song => ConfigManager.Instance.configSongData?.GetSongByTypeSong(typeSong);

    public static void GetTotalUser(string challengeType) =>
        CloudBackend.Call<object>("GetTotalUser", new() { ["challengeType"] = challengeType }, static answer =>
        {
            if (answer.code != 0) LogV2.LogWarning("GetTotalUser er ");
            else ChallengeListView.Instance.IfAlive()?.currentTotalUser = AssumedPlayers;
        });

    public override void OnEnable()
    {
        // An empty score shows the "none yet" text until the list supplies a real one.
        SetWordBestScore("");
        board.IfAlive()?.Active = SocialSdk.HasOthers;
        lbWordBestValue.IfAlive()?.Node.Active = SocialSdk.HasOthers;
        var song = Song;
        play.Interactable = song != null;
        songName.Text = song?.songName ?? "";
        if (song != null) cover.Fill(song);
    }

    public void SetWordBestScore(string? score) => lbWordBestValue.IfAlive()?.Text = Best("132", score, "133");

    public void SetYouBestScore(string? score) => lbYourBest.Text = Best("134", score, "135");

    [Bindable]
    public void OpenDailyLeaderBoard()
    {
        // Has to be set before the popup opens, since the popup reads the key from the list when
        // it is opened without one.
        ChallengeListView.Instance.IfAlive()?.keyChallenge = Node.Name;
        OpenSpecifiedPopup();
    }

    public void OpenSpecifiedPopup() => SceneManager.Instance.OpenPopup(popupScene);

    /// <summary>
    /// PlaySong is handed over as the step to take once the permission check lets it go on.
    /// </summary>
    [Bindable]
    public void OnChallengeButtonClicked() => RuntimePermission.Ensure(PlaySong);

    /// <summary>
    /// Does nothing without a song. The song and mode are chosen before the change to the main game
    /// is asked for, and the surrounding view is closed in between.
    /// </summary>
    public void PlaySong()
    {
        if (Song is not { } song) return;
        GetTotalUser(Node.Name);
        AnalyticsHelper.LogEventChallenge(itemMode);
        new SongStart(song) { Mode = itemMode }.Choose();
        Node.GetInParents<StateView>().IfAlive()?.Close();
        SceneManager.Instance.SetSmoothChangeToMainGame();
        AnalyticsHelper.LogNormalAnalytic("Challenge_play");
    }

    /// <summary>
    /// Puts the score in place of "[score]", or at the end if the text has no such mark: "Best:
    /// [score]" with "1,200" gives "Best: 1,200". Null, empty and "0" count as no score and use the
    /// noneKey text.
    /// </summary>
    private static string Best(string key, string? score, string noneKey)
    {
        var pattern = Localization.Get(key);
        if (score is null or "" or "0") score = Localization.Get(noneKey);
        return pattern.Contains(Placeholder) ? pattern.Replace(Placeholder, score) : pattern + score;
    }
}
