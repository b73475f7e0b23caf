/*
 * Supplies the board and profile screens as named samples. Each one pairs a name with a callback
 * that brings a running game to the wanted state, and some add Leave steps for getting out again.
 * Callbacks work from the outside in: they first put scores, friends or a canned answer in place,
 * then open the popup, then wait or tap. The order matters, because a popup opened too early would
 * ask before its data is there. Song and AnswerCalls carry the shared preparation.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;
using static Starlume.Game.Tests.Ranking.RankingSamples;

namespace Starlume.Game.Tests.Boards;

internal sealed class BoardSamples : ISamples
{
    /// <summary>
    /// The second name looks like markup on purpose: a row that interprets it, instead of showing
    /// it as typed, is easy to spot.
    /// </summary>
    private static readonly string[] Names = ["Mirabel", "<b>Bold</b>", "Kenji_88", "Oksana"];

    public Sample[] All =>
    [
        new("Boards/song friends", game => Song(game, Scenes.LevelRanking, 1300, 900, 420, 210, 90)) { MayCut = ["name"] },
        new("Boards/song alone", game => Song(game, Scenes.LeaderboardPopup)),
        new("Boards/song worldwide", game =>
        {
            ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier = true;
            Song(game, Scenes.LeaderboardPopup);
            // Thirty rows are made by counting ranks: levels fall from 30 to 1, and scores by
            // whole-number division from 52000 to 1733. Names repeat every four ranks, starting
            // with the second one because 1 % 4 is 1.
            var rows = Enumerable.Range(1, 30).Select(rank => new UserGlobalBySong
            {
                facebook_id = $"p{rank}",
                facebook_name = Names[rank % Names.Length],
                rank = rank,
                level = 31 - rank,
                score = 52_000 / rank,
                country = "fr",
            });
            // The player's own place, 1500, lies far outside the thirty rows that are sent, so no
            // row of the list stands for the player.
            AnswerCalls(new SongRankingGlobal { result_code = 1, index_me = 1500, data = [.. rows] });
            game.Tap("GlobalTab");
            // sGlobal stays null until the answer has been taken in. Waiting here puts the
            // filter's menu over a filled list.
            game.Until(() => GameDriver.Find<SongLevelRanking>().sGlobal != null);
            game.Tap("FilterButton");
        })
        {
            // The filter's menu closes first.
            Leave = game =>
            {
                game.Press(Keys.Back);
                game.Press(Keys.Back);
            },
        },
        new("Boards/song guest", game =>
        {
            // Does not go through Song, so neither an own score nor friends are prepared.
            game.Open(Scenes.LeaderboardPopup, GameDriver.Song(111));
            game.Tap("FriendsTab");
        }),
        new("Boards/players", game =>
        {
            Befriend(game, 1300, 900, 420);
            game.Open(Scenes.LeaderboardPopup);
        }),
        new("Boards/players alone", game =>
        {
            Befriend(game);
            game.Open(Scenes.LeaderboardPopup);
        }),
        new("Boards/preview", game =>
        {
            game.Open(Scenes.LeaderboardPopup);
            MessageBus.Annouce(new Message(MessageBusType.CallUserProfileShareFacebook,
                new IResultShareRequest { texture = BuiltIn.Load<Texture>("app-icon") }));
            game.Settle();
        }) { Leave = EscapeTwice },
        new("Boards/screenshot", game =>
        {
            // This popup takes the picture as encoded PNG bytes, while the preview above takes the
            // texture itself.
            SceneManager.Instance.OpenPopupByName(nameof(ShareFacebookPopUp), BuiltIn.Need<Texture>("app-icon").EncodePng());
            game.Run(2);
        })
        {
            Leave = game =>
            {
                game.Press(Keys.Back);
                game.Tap("Discard");
            },
        },
        new("Boards/older", game =>
        {
            SceneManager.Instance.OpenPopupByName("OlderLeaderBoard");
            game.Settle();
        }),
        new("Boards/challenges", game =>
        {
            ViewFramework.OpenPopup(nameof(ChallengePopup));
            game.Settle();
        }),
        new("Boards/daily", game =>
        {
            // Scores fall by 310 for each name: 2400, 2090, 1780, 1470.
            var rows = Names.Select((name, i) => new Dictionary<string, object> { ["fbUsername"] = name, ["score"] = 2400 - 310 * i });
            AnswerCalls(new Dictionary<string, object> { ["leftDay"] = "5-12", ["skilled"] = rows.ToList() });
            game.Open(Scenes.DailyLeaderBoard, "skilled");
            game.Until(() => !GameDriver.Find<DailyLeaderBoardPopup>().loadingAnm.Active);
        }),
        new("Profile/tab", game =>
        {
            Befriend(game, 900, 300);
            AnswerCalls("");
            game.Tap("ProfileTab");
            game.Run(0.6);
        }) { Leave = game => game.Press(Keys.Back) },
        new("Profile/view", game => game.Open(Scenes.UserProfilerPopup)),
        new("Profile/older", game => game.Open(Scenes.ProfilePopup)),
        new("Profile/name", game =>
        {
            game.Open(Scenes.EditUserProfilePopUp);
            game.Tap("Save");
        }),
        new("Profile/avatar", game =>
        {
            game.Open(Scenes.EditAvatarPopUp);
            game.Tap("avatar_9");
        }),
    ];

    /// <summary>
    /// Wraps the result in the envelope of code and result. The argument is ignored, so whatever is
    /// asked gets the same answer; call this before the step that sends the request.
    /// </summary>
    public static void AnswerCalls(object result) => Answer(_ => new Dictionary<string, object> { ["code"] = 0, ["result"] = result });

    private static void EscapeTwice(GameDriver game)
    {
        game.Press(Keys.Back);
        game.Press(Keys.Back);
    }

    /// <summary>
    /// The own score of 640 is stored before the popup opens. With friends at 1300, 900, 420, 210
    /// and 90 it belongs in third place; without friends the player is alone.
    /// </summary>
    private static void Song(GameDriver game, Scenes popup, params int[] friends)
    {
        RankingSamples.Profile.SetSongData("101", new(101, 0, 2, 640, 640, false, ""));
        Befriend(game, friends);
        game.Open(popup, GameDriver.Song(101));
    }
}
