using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shows friends' best scores in the older engine: the next one to beat on a banner, and each on a note when the player is about to
/// pass it. Players without friends see their own best. <see cref="ProgessFriendPointInTile"/> does this for the current engine.
/// </summary>
public sealed class ProgessFriendPoint : Component
{
    private const string DrawKey = "AB_ADDFRIEND_AVATAR_IN_GAMEPLAY";

    // Board units that the pictures cover
    private const float PictureSize = 145.5f;
    private const float OwnSize = 100;
    private const float Rim = 4;

    public Sprite avatarDefault = null!;

    /// <summary>The player's own marker.</summary>
    public Sprite meScore = null!;
    public ProgressScoreInGame? progressScore;

    private readonly Dictionary<string, Sprite> cacheAvatar = [];
    private readonly List<InfoPlayerInSong> listPlayerRankingForAddToNotes = [];
    private bool isInit;

    /// <summary>Next on a note and next on the banner; both count down to the best friend.</summary>
    private int indexCheck;
    private int indexprogress = -1;

    /// <summary>The note of the last marker.</summary>
    private int currentTilesBefore;
    private int numTilesForShow = 5;
    private int numScoreForShow = 10;
    private int minScoreForShow = 100;

    /// <summary>The best of a player who is not signed in.</summary>
    private int hightScore;

    /// <summary>The score on the banner.</summary>
    private int cacheScore;

    /// <summary>There are friends' scores to show.</summary>
    public bool needAdd { get; private set; }

    /// <summary>Best first; the last one is the player, if there is a record.</summary>
    public IReadOnlyList<InfoPlayerInSong> ListPlayerRankingForAddToNotes => listPlayerRankingForAddToNotes;

    private static GameConfigModel Config => ConfigManager.Instance.configs;
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The configuration's choice, or else one that is drawn once for the installation.</summary>
    private static bool Draw()
    {
        var choice = Config.defaultAbFriendInGame;
        if (choice != -1) return choice != 0;
        choice = Prefs.GetInt(DrawKey, -1);
        if (choice == -1) Prefs.SetInt(DrawKey, choice = Rand.Range(0, 100) > 49 ? 1 : 0);
        LogV2.Log("abtest: " + choice);
        return choice != 0;
    }

    /// <summary>Prepares the markers of a game, once.</summary>
    public void Init()
    {
        if (!Draw())
        {
            LogV2.Log("off AB");
            Hide();
            return;
        }
        if (isInit || GlobalService.Instance.CurrentSongPlay is not { } song) return;
        (numTilesForShow, numScoreForShow, minScoreForShow) = (Config.tilesRangeForShowNextFriend, Config.scoreRangeForShowFriend,
            Config.minScoreForShow);
        if (SocialSdk.IsLoggedIn)
        {
            var friends = LevelRankingService.Instance.infoAllSong.GetListPlayerBySongId(song.GetCorrectSongId());
            if (friends.Count == 0)
            {
                LogV2.Log("null list all friends");
                Hide();
                return;
            }

            var own = friends.FindIndex(friend => friend.player_id == Profile.facebook_id);
            listPlayerRankingForAddToNotes.AddRange(own < 0 ? friends : friends.Take(own + 1));
            needAdd = true;
            indexCheck = indexprogress = listPlayerRankingForAddToNotes.Count - 1;
            foreach (var friend in listPlayerRankingForAddToNotes) RequestAvatar(friend.player_id);
        }
        else if (BoardTotals.BestOf(Profile, song.GetCorrectSongId()) is var best && best >= minScoreForShow)
        {
            hightScore = best;
        }

        ShowNext();
        isInit = true;
    }

    /// <summary>The score has changed.</summary>
    public void UpdateProgress()
    {
        if (!isInit || !needAdd || indexprogress < 0 || !progressScore.Alive() || Counter.GetQuantity(Counter.KeyScore) < cacheScore)
            return;
        indexprogress--;
        ShowNext();
    }

    /// <summary>Puts a marker on a short note when a best score is near.</summary>
    public void GetFriendToShow(NoteBase notesCheck)
    {
        var reach = Counter.score + numScoreForShow;
        if (!needAdd)
        {
            if (hightScore < 1 || reach < hightScore) return;
            hightScore = 0;
            Mark(notesCheck, meScore, OwnSize);
            return;
        }

        // The banner may still have scores to show when the notes have none.
        if (indexCheck < 0 || listPlayerRankingForAddToNotes[indexCheck] is not { } friend || reach < friend.score) return;
        indexCheck--;
        var isOwn = friend.player_id == Profile.facebook_id;
        if (!isOwn)
        {
            // A friend who comes too soon after the last one is left out.
            if (notesCheck.tileIndex - currentTilesBefore is var distance && distance >= 0 && distance < numTilesForShow) return;
            currentTilesBefore = notesCheck.tileIndex;
        }

        if (friend.score <= minScoreForShow) return;
        if (isOwn) Mark(notesCheck, meScore, OwnSize);
        else Mark(notesCheck, AvatarOf(friend), PictureSize, isRound: true);
    }

    private static void Mark(NoteBase note, Sprite picture, float size, bool isRound = false)
    {
        if (!note.addAvatar.Alive()) return;
        note.addAvatar.Sprite = picture;
        note.addAvatar.Radius = isRound ? Sprite.PointsPerUnit : 0;
        note.addAvatar.Border = isRound ? Rim : 0;
        note.addAvatar.Node.Scale = new Vector2(size);
        note.addAvatar.Node.Active = true;
        if (note.hideLineNoteWhenBestScore && note.sptLine.Alive()) note.sptLine.Enabled = false;
    }

    private void ShowNext()
    {
        if (!progressScore.Alive()) return;
        if (hightScore >= 1)
        {
            progressScore.Init("", "", hightScore);
            return;
        }

        if (!Config.isShowProgressScoreInGame) needAdd = false;
        while (needAdd && indexprogress >= 0 && listPlayerRankingForAddToNotes[indexprogress].score <= 0) indexprogress--;
        if (!needAdd || indexprogress < 0)
        {
            Hide();
            return;
        }

        var next = listPlayerRankingForAddToNotes[indexprogress];
        cacheScore = next.score;
        progressScore.Init(next.player_id, next.player_name, next.score);
        progressScore.AddAvatar(AvatarOf(next));
    }

    private void Hide()
    {
        if (progressScore.Alive()) progressScore.Node.Active = false;
    }

    private Sprite AvatarOf(InfoPlayerInSong friend) => cacheAvatar.GetValueOrDefault(friend.player_id).IfAlive() ?? avatarDefault;

    /// <summary>All pictures are asked for before the game, so that no marker waits for one.</summary>
    private void RequestAvatar(string id)
    {
        if (id.Length == 0) return;
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(id), picture =>
        {
            cacheAvatar[id] = picture;
            if (progressScore.Alive() && progressScore.currId == id) progressScore.AddAvatar(picture);
        });
    }
}
