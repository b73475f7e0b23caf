/*
 * Leads the player through a list of scores to beat, which OnInitFriendCtrl loads for the current
 * song before it subscribes to the game's events. From then on two indexes walk the same ascending
 * list independently: UpdateBanner moves one as the score changes, and OnTileSetup moves the other
 * as tiles are set up. Disabling ends the subscriptions, and only another call of OnInitFriendCtrl
 * brings them back.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shows the best scores that lie ahead of the player: the next one on a banner, and each as a picture on a tile when the score
/// comes near it. They are the friends', or else the player's own.
/// </summary>
public sealed class ProgessFriendPointInTile : Component
{
    public const int MIN_SCORE_TO_SHOW = 100;

    /// <summary>A marker comes this many points ahead of its score, and two markers are at least as far apart.</summary>
    public const int SCORE_FOR_ADD_TO_NOTE = 30;

    /// <summary>A marker's size in world units.</summary>
    public const float DEFAULT_SIZE = 1;

    public Sprite avatarDefault = null!;
    public Sprite bestScore = null!;
    public ProgressScoreInGame bannerFriend = null!;

    private readonly Dictionary<string, Sprite> _avatars = [];
    private GamePlayCore? _core;

    /// <summary>Lowest score first.</summary>
    public List<InfoPlayerInSong> listPlayer { get; private set; } = [];
    public int highScore { get; private set; }
    public int tileIndexCheck { get; private set; }
    /// <summary>
    /// The row now on the banner, with -1 for none, whereas tileIndexCheck is the row still to be
    /// marked. Hence the extra 1 in stopCheckBanner.
    /// </summary>
    public int bannerTopIndexCheck { get; private set; } = -1;

    /// <summary>The global index of the tile that carries the latest marker.</summary>
    public int indexShowAudio { get; private set; } = int.MaxValue;

    public bool stopCheckTile => tileIndexCheck >= listPlayer.Count;
    public bool stopCheckBanner => bannerTopIndexCheck + 1 >= listPlayer.Count;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public void OnInitFriendCtrl()
    {
        bannerFriend.Node.Active = false;
        // Comes first so that a repeated call does not attach the handlers twice, and so that a
        // mode without markers leaves none attached.
        Unsubscribe();
        if (GlobalService.Instance is not { PlayMode: GAME_PLAY_MODE.NORMAL, CurrentSongPlay: { } song }) return;
        Load(song.GetCorrectSongId());
        _core = GamePlayCore.Instance;
        _core.OnTile_Setup += OnTileSetup;
        _core.OnTileHit_PointerDown += OnTileHit;
        IncreaseScoreInGame.OnScoreChange += UpdateBanner;
        TileStart.onStartInCheckPoint += OnStartInCheckPoint;
        UpdateBanner(Counter.score);
    }

    public override void OnDisable() => Unsubscribe();

    private void Unsubscribe()
    {
        // These two events belong to types, not to the game object, so they are released even when
        // _core is null or destroyed.
        IncreaseScoreInGame.OnScoreChange -= UpdateBanner;
        TileStart.onStartInCheckPoint -= OnStartInCheckPoint;
        if (!_core.Alive()) return;
        _core.OnTile_Setup -= OnTileSetup;
        _core.OnTileHit_PointerDown -= OnTileHit;
    }

    private void Load(string songId)
    {
        highScore = BoardTotals.BestOf(Profile, songId);
        tileIndexCheck = 0;
        bannerTopIndexCheck = -1;
        indexShowAudio = int.MaxValue;
        listPlayer = [];
        var friends = SocialSdk.IsLoggedIn ? LevelRankingService.Instance.infoAllSong.GetListPlayerBySongId(songId) : [];
        var previous = 0;
        foreach (var friend in friends.Where(row => row.RankedScore >= highScore).OrderBy(row => row.RankedScore))
        {
            // The gap is measured from the row before, whether that was listed or not. With a best
            // score of 0, rows of 200, 220 and 260 give 200 and 260: 220 is below 230, while 260
            // reaches 250.
            if (friend.RankedScore >= Math.Max(MIN_SCORE_TO_SHOW, previous + SCORE_FOR_ADD_TO_NOTE))
            {
                listPlayer.Add(friend);
                RequestAvatar(friend.player_id);
            }

            previous = friend.RankedScore;
        }

        // The own best stands in only when no friend's row was listed.
        if (listPlayer.Count == 0 && highScore >= MIN_SCORE_TO_SHOW)
            listPlayer.Add(new() { player_name = Localization.Get("569"), score = highScore, scoreMult = highScore });
    }

    private void RequestAvatar(string id)
    {
        if (id.Length == 0) return;
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(id), picture =>
        {
            // The picture may come after its row is on the banner, which is then updated, but only
            // if it still shows this id. Until then AvatarOf gives the default.
            _avatars[id] = picture;
            if (bannerFriend.Alive() && bannerFriend.currId == id) bannerFriend.AddAvatar(picture);
        });
    }

    private Sprite AvatarOf(InfoPlayerInSong row) => _avatars.GetValueOrDefault(row.player_id).IfAlive() ?? avatarDefault;

    private void UpdateBanner(int score)
    {
        // The first row is shown at any score; later the shown row must be reached first. Each
        // call moves on by one row at most, and the last row stays.
        if (stopCheckBanner || (bannerTopIndexCheck >= 0 && score < listPlayer[bannerTopIndexCheck].RankedScore)) return;
        var next = listPlayer[++bannerTopIndexCheck];
        bannerFriend.Init(next.player_id, next.player_name, next.RankedScore);
        bannerFriend.AddAvatar(AvatarOf(next));
    }

    private void OnTileSetup(TileBase tile)
    {
        if (stopCheckTile || tile is not TileShort { IsRed: false } bearer || !bearer.avtRer.Alive()) return;
        var next = listPlayer[tileIndexCheck];
        // A score of 200 is marked from 170 points on. The index moves only when a marker is
        // placed, so an unsuitable tile leaves the row to a later one.
        if (next.RankedScore > Counter.score + SCORE_FOR_ADD_TO_NOTE) return;
        var isOwn = next.player_id.Length == 0 || next.player_id == Profile.facebook_id;
        var isBadge = isOwn && ConfigManager.Instance.configsFrb.activeBestScore;
        bearer.ShowMarker(isBadge ? bestScore : AvatarOf(next), DEFAULT_SIZE, isRound: !isBadge);
        indexShowAudio = tile.globalIndex;
        tileIndexCheck++;
    }

    private void OnTileHit(TileBase tile, Vector2 position)
    {
        if (tile.globalIndex == indexShowAudio) AudioEffectManager.Instance.PlayEffectAddAvatar();
    }

    /// <summary>
    /// Passes over the rows below the starting score: with 200, 260 and 400, a start at 300 gives
    /// index 2. Math.Max keeps rows already marked from coming again.
    /// </summary>
    private void OnStartInCheckPoint(int star, int score) =>
        tileIndexCheck = Math.Max(tileIndexCheck, listPlayer.Count(row => row.RankedScore < score));
}
