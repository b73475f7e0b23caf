/*
 * Puts the ranking screens into chosen states, both as samples to be shown and as shared setup for
 * the ranking tests, which import these helpers with using static. Befriend supplies a signed-in
 * player with friends, Answer replaces the network, and OpenTab and OpenOlder open the screens and
 * wait until they have settled. A player's own record has to be set before Befriend, which loads
 * the player and builds the ranking from it. The page's data likewise has to be in place before it
 * is opened.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Ranking;

internal sealed class RankingSamples : ISamples
{
    /// <summary>
    /// Chosen to strain a row: markup that must not take effect, a very wide name, digits and
    /// punctuation. Befriend and ShowBoard go round the list by index, so tests rely on the order.
    /// </summary>
    private static readonly string[] Names = ["Mirabel", "<b>Bold</b>", "Kenji_88", "Oksana", "WWWWWWWWWWWWWWWW", "tiago.r",
        "User #4820193746"];
    /// <summary>
    /// Contains an empty entry, so a row without a country occurs as well.
    /// </summary>
    private static readonly string[] Countries = ["fr", "us", "jp", "ua", "", "br", "de"];

    public Sample[] All =>
    [
        new("Ranks/crowd", game => ShowBoard(game, 40, 3)) { MayCut = ["name"], Leave = game => game.Press(Keys.Back) },
        new("Ranks/alone", game => ShowBoard(game, 1, 1)) { Leave = game => game.Press(Keys.Back) },
        new("Ranks/empty", game => ShowBoard(game, 0, 0)) { Leave = game => game.Press(Keys.Back) },
        new("Ranks/offline", OpenTab) { Leave = game => game.Press(Keys.Back) },
        new("Ranks/sort", game => game.Open(Scenes.LeaderboardSortSelectionPopup)),
        new("Ranks/older-song", game => ShowOlder<LevelRanking2>(game)) { MayCut = ["name"] },
        new("Ranks/older-players", game => ShowOlder<LeaderBoardAvatar2>(game)) { MayCut = ["name"] },
        new("Ranks/older-guest", game => OpenOlder<LeaderBoardAvatar2>(game)),
        new("Ranks/next-goal", game =>
        {
            BoardGame.Join("AB_CONTINUE_TILE", "");
            Befriend(game, 900, 60);
            game.PlaySong();
            // Set once the song is running. The friend with 60 is then the nearest goal, 20 points
            // away.
            Counter.score = 40;
            game.Until(() => SceneTree.Find<NextRankHint>().Alive(), seconds: 20);
            game.Run(1);
        }) { StaysOpen = true },
        new("Ranks/play", game =>
        {
            // Has to come before PlaySong, because the friends to meet are chosen when the song
            // starts.
            Befriend(game, 120, 400);
            Answer(_ => "");
            var player = new ScriptedPlayer(game.Host, game.PlaySong());
            GameDriver.Find<IncreaseScoreInGame>().AddScoreToGame(90);
            // Plays until a tile with a friend's picture is at most 3 units above the camera's
            // centre, where it can be seen.
            player.PlayUntil(() => SceneTree.FindAll<TileShort>().Any(tile =>
                tile.avtRer.Alive() && tile.avtRer.Node.Active && tile.MiddleY < GamePlayCore.Instance.cam.Node.WorldPosition.Y + 3),
                seconds: 40);
            // Stops the clock, so the tile stays in place while the sample is shown.
            Clock.Scale = 0;
        }) { MayCut = ["friendName"] },
    ];

    public static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public static void OpenTab(GameDriver game)
    {
        game.Tap("RanksTab");
        game.Until(() => !GameDriver.Find<UGUI_Leaderboard>().loadingIndicator.Active);
        game.Run(0.5);
    }

    public static T OpenOlder<T>(GameDriver game, object? data = null) where T : OlderBoard
    {
        // The popup is opened by the name of its class, so T and its scene must be called the
        // same.
        SceneManager.Instance.OpenPopupByName(typeof(T).Name, data);
        game.Until(() => Overlays.Any);
        game.Settle();
        return GameDriver.Find<T>();
    }

    /// <summary>Signs the player in without a server and adds a friend for each of these scores on song 101.</summary>
    public static void Befriend(GameDriver game, params int[] scores)
    {
        SocialSdk.SharedServer = "friends:6969";
        SocialSdk.Accept(new SocialAccessToken { user_id = "me", access_token = "token" }, []);
        // Has to equal the user_id accepted above; this is how the player's own row is told from
        // the friends'.
        Profile.facebook_id = "me";
        Profile.facebook_name = "Ada";
        var service = LevelRankingService.Instance;
        service.LoadPlayerMe();
        service.Initial();
        // Starts from an empty list, so a second call replaces the earlier friends instead of
        // adding to them.
        service.infoAllSong = new();
        foreach (var (i, score) in scores.Index())
        {
            // Totals follow from the score by integer division: 900 gives level 10, 9 crowns and
            // 90 stars, and a song record with crown 900 / 200 - 3 = 1 and 4 stars. The ids count
            // from friend0 in the order of the scores.
            service.infoAllSong.dicFriend[$"friend{i}"] = new()
            {
                id = $"friend{i}",
                name = Names[i % Names.Length],
                country = Countries[i % Countries.Length],
                level = 1 + score / 100,
                totalCrown = score / 100,
                totalStar = score / 10,
                isVip = i % 3 == 2 ? 1 : 0,
                new_rank = new() { ["101"] = new(score / 200 - 3, score / 200, score, score) },
            };
        }

        // Merging friends with the player runs as a coroutine, so the ranking must not be read
        // before it is done.
        var build = service.StartRoutine(
            service.IEUpdateNewRankingData(service.infoAllSong.GetAllFriendByList(), service.FinishParseUpdate, null));
        game.Until(() => build.IsDone);
    }

    /// <summary>From now on the game counts as online, and every request but that for a picture is answered with this body.</summary>
    public static void Answer(Func<string, object> body)
    {
        SocialSdk.SharedServer = "friends:6969";
        Device.IsForcedOffline = false;
        Device.HasNetwork = () => true;
        TestAccounts.BePatient();
        // The body function runs at each request, so it may depend on the address or on variables
        // changed later. A picture is looked up by file name first; failing that, the sum of the
        // address's characters modulo 7 picks one of seven avatars, so one address keeps one
        // picture.
        WebCall.Transport = (request, _) => Task.FromResult(new HttpResponseMessage
        {
            Content = request.RequestUri!.ToString() is var url && url.Contains("/picture") || url.EndsWith(".png")
                ? new ByteArrayContent(File.ReadAllBytes(
                    BuiltIn.FileOf("Battle/season/" + Path.GetFileNameWithoutExtension(url))
                        ?? BuiltIn.FileOf($"avatar/avatar_{1 + url.Sum(letter => letter) % 7}")!))
                : new StringContent(JsonMapper.General.Write(body(url))),
        });
    }

    private static void ShowOlder<T>(GameDriver game) where T : OlderBoard
    {
        // With 640 the player stands third among 1200, 900 and 450.
        Profile.SetSongData("101", new(101, 0, 3, 640, 640, false, ""));
        Befriend(game, 1200, 900, 450);
        Answer(_ => "");
        OpenOlder<T>(game, GameDriver.Song(101));
        game.Run(1);
    }

    /// <summary>
    /// Shows a board of generated rows. Ranks count from one, and an ownRank of 0 leaves the player
    /// without record and row.
    /// </summary>
    private static void ShowBoard(GameDriver game, int players, int ownRank)
    {
        if (ownRank > 0) Profile.SetSongData("101", new(101, 0, 3, 640, 640, false, ""));
        if (players > 1) Befriend(game, 900, 300);
        var id = UserProfileServices.Instance.FirebaseId;
        // Names repeat after seven rows with a number added: row 0 is "Mirabel", row 7 "Mirabel1",
        // as the format # prints nothing for zero. Stars are 48, 28 and then 2, so the later rows
        // tie.
        var rows = Enumerable.Range(0, players).Select(i => new LeaderboardServices.LeaderboardItem
        {
            firebaseId = i + 1 == ownRank ? id : "",
            name = $"{Names[i % Names.Length]}{i / Names.Length:#}",
            avatar = $"avatar_{1 + i % 7}",
            region = Countries[i % Countries.Length],
            rank = i + 1,
            customInfo = new() { level = 12 - i / 4, star = i < 2 ? 48 - 20 * i : 2 },
        }).ToList();
        // A request naming the player's id gets that row alone, as the own line needs it; others
        // get the full list.
        Answer(
            url =>
                new LeaderboardServices.LeaderboardResponse { body = url.Contains(id) ? rows.FindAll(row => row.firebaseId == id) : rows });
        OpenTab(game);
    }
}
