/*
 * Simulates a player's progress to find after how many hours of play no song is left behind
 * certain locks. Each measurement creates a Player, whose HoursUntil starts a game with a
 * simulated clock and repeats two steps: Play enters a result and adds its time, Spend claims
 * rewards and buys songs. BeginDay runs before the first game of each simulated day. Time passes
 * only through the hours that Play adds, so the clock, the days and the videos all follow from
 * that one number.
 */
using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Benchmarks;

/// <summary>
/// How long the songs last. Results are entered directly, an hour a day; the player claims every reward, watches every video and
/// buys the cheapest song at once. Members' songs do not count.
/// </summary>
public sealed class ProgressBenchmarks : IBenchmarks
{
    /// <summary>It is not played much longer than the limit, so that a row takes seconds.</summary>
    private const double Margin = 1.05;

    public IEnumerable<Benchmark> All =>
    [
        Hours("Hours until every song is open, for a good player", 15, isGood: true, SongAccess.Level, SongAccess.Coins,
            SongAccess.Diamonds),
        Hours("Hours until every song is open, for an average player", 20, isGood: false, SongAccess.Level, SongAccess.Coins,
            SongAccess.Diamonds),
        Hours("Hours until coins have nothing left to buy, for a good player", 50, isGood: true, SongAccess.Coins),
    ];

    private static List<ConfigSongDataItem> Songs => ConfigManager.Instance.configSongData!.records;
    /// <summary>
    /// Worked out anew at each use, so it reflects the purchases made just before.
    /// </summary>
    private static List<ConfigSongDataItem> Locked => Songs.FindAll(song => !SongOffer.WithoutPasses(song).IsOpen);

    /// <summary>How long some songs are locked in one of these ways.</summary>
    private static Benchmark Hours(string name, double least, bool isGood, params SongAccess[] locks) =>
        new(name, least, "h",
            () => new Player(isGood).HoursUntil(least * Margin,
                () => !Locked.Exists(song => locks.Contains(SongOffer.WithoutPasses(song).Access))))
        {
            // The limit is a lower bound here: a row passes when its low value reaches the limit,
            // not when it stays below.
            IsLeast = true,
        };

    private sealed class Player(bool isGood)
    {
        private const double SecondsBetweenGames = 25;
        private const double SecondsOfStars = 80;
        private const double TilesPerSecond = 3;
        private const double SecondsBetweenAds = 400;

        private readonly Dictionary<int, int> _games = [];
        /// <summary>
        /// The whole part is the day and the fraction is the time played after 18:00, so 2.5 means
        /// 18:30 on the third day.
        /// </summary>
        private double _hours;
        private double _nextAd = SecondsBetweenAds / 3600;

        private static PlayerDataService Profile => PlayerDataService.Instance;

        public double HoursUntil(double longest, Func<bool> isDone)
        {
            var start = new DateTime(2030, 1, 7, 18, 0, 0, DateTimeKind.Local);
            // The clock reads the hours each time it is asked, so it moves on by itself as games
            // are added.
            using var game = new GameDriver(10,
                prepare: _ => Clock.WallClock = () => start.AddDays(Math.Floor(_hours)).AddHours(_hours % 1).ToUniversalTime());
            // Starting at -1 makes day 0 begin before the first game. The loop also ends at the
            // longest time, so a result there can mean that songs are still locked.
            for (var day = -1; !isDone() && _hours < longest;)
            {
                // A game that takes the hours from 0.99 to 1.02 starts day 1 before the next game.
                if (day < (int)_hours)
                {
                    day = (int)_hours;
                    BeginDay(day);
                }

                Play();
                Spend();
            }

            return _hours;
        }

        private static void BeginDay(int day)
        {
            TimeManager.Instance.GameTime = Clock.Now;
            if (day > 0) DailyCalendar.Claim();
            DailyQuestService.Instance.CheckNewDay();
            var hunt = WordHuntManager.Instance;
            hunt.GenenateNewCycleIfNeeded();
            foreach (var letter in hunt.GetLettersToCollect().Letters) hunt.Collect(letter);
            hunt.Claim(WordHuntLocation.wordhunt);
            // Every quest counts as fulfilled, whatever the games of the day were like.
            foreach (var quest in QuestManager.listPlayerQuests.quests) quest.count = quest.requirement;
            QuestManager.Claim();
        }

        /// <summary>The open song that was played least.</summary>
        private void Play()
        {
            // A song never played counts as 0, so newly opened songs come first. At least one song
            // must be open.
            var song = Songs.Where(song => SongOffer.WithoutPasses(song).IsOpen).MinBy(song => _games.GetValueOrDefault(song.id))!;
            var games = _games[song.id] = _games.GetValueOrDefault(song.id) + 1;
            // Counting this game, a good player gets 3, 4, 5 and then 6 stars on a song; an
            // average one gets 1, 2, 2, 3, 3 and reaches 6 in the tenth game.
            var stars = Math.Min(6, isGood ? games + 2 : (games + 2) / 2);
            // The first three stars share 80 seconds and each further one takes another 80: 2
            // stars are 53 seconds, 3 are 80 and 6 are 320.
            var seconds = SecondsOfStars * (stars < 3 ? stars / 3.0 : stars - 2);
            GlobalService.Instance.SetSongToPlay(song, "", GAME_PLAY_MODE.NORMAL, "");
            Counter.Clear();
            Counter.star = stars;
            Counter.tile_hit = (int)(seconds * TilesPerSecond);
            (Counter.score, Counter.pefect, Counter.perfect_streak) = (5 * Counter.tile_hit, Counter.tile_hit / 2, 30);
            // Coins are collected only when a song first reaches three stars, so the saved result
            // is looked up before this one is settled.
            if (stars >= 3 && Profile.GetSongData(song) is not { star: >= 3 })
            {
                Counter.coin_collected = ConfigManager.Instance.configsFrb.song_reward_progression.coin_per_song;
                Prefs.SetInt(GameConsts.COUNT_COIN_SONG, Prefs.GetInt(GameConsts.COUNT_COIN_SONG) + Counter.coin_collected);
            }

            GameResult.Settle();
            _hours += (seconds + SecondsBetweenGames) / 3600;
            if (_hours < _nextAd) return;
            // Counted from the end of this game and not from when the video was due, so a long
            // game brings one video and not several.
            _nextAd = _hours + SecondsBetweenAds / 3600;
            AdsV2.Api!.TriggerHook(AdsEventType.INTER_SHOW_SUCCESS);
        }

        private static void Spend()
        {
            // Rewards are claimed before anything is bought, so that they can pay for songs in the
            // same round.
            foreach (var quest in DailyQuestService.Instance.Quests) DailyQuestService.Instance.Claim(quest);
            ProgressionSongReward.Claim("");
            MegaChestController.Claim(MegaRewardKind.song);
            if (RewardSongs.Waiting > 0) RewardSongs.ClaimWaiting("");
            SongShards.Redeem();
            foreach (var reward in ConfigManager.Instance.Config_Level_Reward!.records.Where(
                row => Profile.GetStateLevelReward(row.level) == 1))
                Profile.AddLevelRewardForUser(reward);
            // The sorted list is fixed when the loop starts, from the smallest amount up,
            // whichever currency it is in. The offer is read again for each song, since earlier
            // purchases may have changed it.
            foreach (var song in Locked.OrderBy(song => SongOffer.WithoutPasses(song).Amount))
            {
                var offer = SongOffer.WithoutPasses(song);
                if (offer.Access == SongAccess.Video) Profile.UnlockSong(song);
                else if (offer.Access is SongAccess.Coins or SongAccess.Diamonds && SongPurchase.CanPay(offer))
                    SongPurchase.Pay(song, offer);
            }

            // Packs come after single songs and are bought only if they still hold a locked one.
            foreach (var pack in ConfigManager.Instance.configSongPack!.records.Where(
                pack => pack.TypeP == TypesPack.DIAMOND && !Profile.IsBoughtPack(pack.id)))
                if (Locked.Exists(song => pack.SongIDs.Contains(song.IdToString))) PackPurchase.BuyWithDiamonds(pack);
        }
    }
}
