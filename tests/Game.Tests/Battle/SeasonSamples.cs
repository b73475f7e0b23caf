/*
 * Lists the states of the battle and season screens as named samples, each with the steps that
 * open it, and holds the ranking service that answers for them. Serve points the controller at a
 * made-up address and passes each request to Reply, which builds its answer from the address's
 * last part and the number of players. OpenBoard and OpenPage call Serve before they open a
 * screen, as the screen asks on opening. Serve, SwitchTutorialOn and Reward are also used by the
 * screen tests.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using Starlume.Game.Tests.Ranking;

namespace Starlume.Game.Tests.Battle;

internal sealed class SeasonSamples : ISamples
{
    /// <summary>
    /// Texts that are hard to lay out: markup, a very wide name, an underscore. Both lists have six
    /// entries and are walked in step, so the wide name at index 4 is the one without a country.
    /// </summary>
    private static readonly string[] Names = ["Mirabel", "<b>Bold</b>", "Kenji_88", "Oksana", "WWWWWWWWWWWWWWWW", "tiago.r"];
    private static readonly string[] Countries = ["fr", "us", "jp", "ua", "", "br"];

    /// <summary>
    /// Place 12 lies past the tier that ends at 10, so the prize is that of the tier ending at 50.
    /// Season 7 as the current one agrees with what Reply gives for fetchSeason.
    /// </summary>
    public static readonly ResultDataUserSeason Reward = new()
    {
        result_code = 2,
        final_rank = 12,
        season = 6,
        current_season = 7,
        data = new() { rank = 50, rank_frame = "frame_wave,medal_star", avatar = ["Rare_2"], diamond = 20, coin = 1000, vip_pass_day = 1 },
    };

    /// <summary>
    /// Built anew on each read. Samples of the page that skip KnowEverything have an introduction
    /// or tutorial lying over it, so their Leave presses Back twice: once for the overlay and once
    /// for the page.
    /// </summary>
    public Sample[] All =>
    [
        new("Battle/page", game => OpenPage(game, isSignedIn: true)) { Prepare = KnowEverything, Leave = game => game.Press(Keys.Back) },
        new("Battle/page-guest", game => OpenPage(game, isSignedIn: false))
        {
            Prepare = KnowEverything,
            Leave = game => game.Press(Keys.Back),
        },
        new("Battle/page-alone", Visit) { Leave = game => game.Press(Keys.Back) },
        new("Battle/page-offline", game =>
        {
            SocialSdk.SharedServer = "friends:6969";
            Visit(game);
        }) { Prepare = KnowEverything, Leave = game => game.Press(Keys.Back) },
        new("Battle/page-older", OpenOlder) { MayCut = ["Name"], Prepare = KnowEverything, Leave = game => game.Press(Keys.Back) },
        new("Battle/shards", game => OpenPage(game, isSignedIn: true)) { Leave = game => { game.Press(Keys.Back); game.Press(
            Keys.Back); } },
        new("Battle/invitation", game => game.Open(Scenes.OnboardingOnline, (bool _) => { })),
        new("Season/board", game => OpenBoard(game, 100)) { MayCut = ["Name"] },
        new("Season/chest", game =>
        {
            OpenBoard(game, 100);
            game.Tap("Chest");
        }) { MayCut = ["Name"] },
        new("Season/empty", game => OpenBoard(game, 0)),
        new("Season/guest", game => OpenBoard(game, 30, isSignedIn: false)) { MayCut = ["Name"] },
        new("Season/offline", game => game.Open(Scenes.RankingLeaderboardScreen)),
        new("Season/rules", game =>
        {
            Serve(game, 0, isSignedIn: false);
            APIRankingController.Instance.FetchSeasonRanking();
            // The rules are written from the tiers, which come with the season's answer, so the
            // popup is opened after they have arrived.
            game.Until(() => APIRankingController.Instance.promotions.Count > 0);
            game.Open(Scenes.BattleRankingSeasonRulePopup);
        }),
        new("Season/ended", game => game.Open(Scenes.BattleRankingSeasonEndedPopup, Reward)),
        new("Season/reward", game =>
        {
            // The popup shows its rewards when their pictures are there. Answering the picture
            // requests lets it reach "ready" without a network.
            RankingSamples.Answer(_ => "");
            game.Open(Scenes.BattleRankingRewardPopup, Reward);
            game.Until(() => GameDriver.Find<BattleRankingRewardPopup>().stateReward.Current == "ready");
        }),
        new("Season/avatars", game =>
        {
            RankingSamples.Befriend(game, 100);
            RankingSamples.Answer(_ => "");
            game.Open(Scenes.BattleRankingSeasonAvatarPopup, new List<string> { "Legendary_1", "Epic_2", "Rare_3", "Common_1" });
            game.Run(1);
        }),
        new("Season/no-avatars", game => game.Open(Scenes.BattleRankingSeasonAvatarPopup, new List<string>())),
        new("Season/promotion", game =>
        {
            Serve(game, 0, isSignedIn: false);
            game.Open(Scenes.BattleRankingPromotePopup);
            game.Run(0.5);
        }),
        new("Season/tutorial-result", game =>
        {
            // Switched on before the battle finishes, because the result screen is where this
            // tutorial step starts.
            SwitchTutorialOn();
            BattleScreenSamples.Finish(game, ROOM_TYPE.RANK);
            game.Run(4);
        }) { Prepare = _ => Prefs.SetInt(BattleRankingTutorial.StepKey, 1), StaysOpen = true, MayCut = BattleScreenSamples.Names },
        new("Season/tutorial-page", game =>
        {
            SwitchTutorialOn();
            OpenPage(game, isSignedIn: true);
            game.Run(5);
        }) { Prepare = _ => Prefs.SetInt("ShardBattle", 1), Leave = game => { game.Press(Keys.Back); game.Press(Keys.Back); } },
    ];

    /// <summary>Answers for a ranking service with that many players.</summary>
    /// <param name="onRequest">Is told the address of each request.</param>
    public static void Serve(GameDriver game, int players, bool isSignedIn, Action<string>? onRequest = null)
    {
        // Signing in comes first, so that requests made from here on belong to the signed-in
        // player.
        if (isSignedIn) RankingSamples.Befriend(game, 100);
        APIRankingController.Instance.Initialize("http://home.starlume.example/ranking/", "", "");
        RankingSamples.Answer(url =>
        {
            onRequest?.Invoke(url);
            // The text after the last slash picks the answer: an address ending in "/top" gives
            // "top". A query would stay attached to it and lead to the default answer.
            return Reply(url.Split('/')[^1], players);
        });
    }

    /// <summary>
    /// Paths without a case of their own get a plain success. The player has place 12 when there
    /// are more than 20 others on the board and none otherwise, so 30, 40 or 100 players give a
    /// ranked player and 0 an unranked one.
    /// </summary>
    private static object Reply(string path, int players) => path switch
    {
        "fetchSeason" => new ResultDataSession
        {
            result_code = 1,
            time_left = 5 * SeasonCountdown.DAY + 3 * SeasonCountdown.HOUR,
            data = new() { season = 7, duration = 14, season_rewards = [.. Tiers()] },
        },
        "top" => new ResultDataTop100 { result_code = 1, data = [.. Enumerable.Range(0, players).Select(PlayerAt)] },
        "rankMe" => new ResultDataIndexMe { result_code = 1, rank_me = players > 20 ? 12 : 0, battle_points = players > 20 ? 880 : 0 },
        _ => new ResultDataUserSeason { result_code = 1 },
    };

    private static IEnumerable<SeasonReward> Tiers()
    {
        // Each number is the last place of its tier, in rising order: 10 covers places 4 to 10,
        // and 1,000,000 takes in all who come after 100. Frames end with place 50 and epic avatars
        // with place 3.
        foreach (var rank in (int[])[1, 2, 3, 10, 50, 100, 1_000_000])
            yield return new() { rank = rank, rank_frame = rank <= 50 ? "frame_wave" : "", avatar = [rank <= 3 ? "Epic_1" : "Common_1"] };
    }

    /// <summary>
    /// The index counts from 0, so index 11 is place 12, the one that rankMe reports for "me".
    /// Points fall by 15 a row, which keeps the board sorted; the hundredth row still has 2,000 -
    /// 99 * 15 = 515 points and level 20 - 16 = 4.
    /// </summary>
    private static UserRankingModel PlayerAt(int index) => new()
    {
        facebook_id = index == 11 ? "me" : $"player{index}",
        facebook_name = Names[index % Names.Length],
        country = Countries[index % Countries.Length],
        level = 20 - index / 6,
        is_vip = index % 5 == 2,
        battle_points = 2_000 - index * 15,
    };

    private static void OpenBoard(GameDriver game, int players, bool isSignedIn = true)
    {
        Serve(game, players, isSignedIn);
        game.Open(Scenes.RankingLeaderboardScreen);
        // Time for the answers to come in and the rows to be built.
        game.Run(1.5);
    }

    public static void SwitchTutorialOn()
    {
        // An earlier entry of the same name is removed before joining, so that calling this again
        // does not leave two entries with different settings.
        AbtestController.Instance.listAllAbtestModel.RemoveAll(static test => test.abName == nameof(ABName.AB_BATTLE_RANKING_PROMOTE));
        BoardGame.Join(nameof(ABName.AB_BATTLE_RANKING_PROMOTE), """{"enableTutorial":true}""");
    }

    private static void OpenPage(GameDriver game, bool isSignedIn)
    {
        // Forty players are enough to fill the page and, being more than 20, give the player a
        // place.
        Serve(game, 40, isSignedIn);
        Visit(game);
    }

    /// <summary>A player who was told of everything on the page.</summary>
    private static void KnowEverything(GameDriver game)
    {
        // Has to be set before the page is first visited, which is why the samples run it as
        // Prepare.
        Prefs.SetInt("ShardBattle", 1);
        Prefs.SetInt(BattleRankingTutorial.StepKey, BattleRankingTutorial.Done);
    }

    private static void OpenOlder(GameDriver game)
    {
        // The page already exists inside the home before its tab is tapped, so its layout can be
        // changed before it is shown.
        var page = GameDriver.Find<MergeSceneUI_3>().controlContentScene.FindOnPage<ModeMenuController>(MergeSceneType.BATTLE_MODE)!;
        page.UseLayout(isNew: false);
        OpenPage(game, isSignedIn: true);
    }

    /// <summary>
    /// Sets up no service, so the samples that call it directly show the page without a ranking.
    /// </summary>
    private static void Visit(GameDriver game)
    {
        game.Tap("BattleTab");
        game.Run(2);
    }
}
