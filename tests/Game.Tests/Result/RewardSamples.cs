/*
 * Builds the named states of the reward popups and holds set-up steps that RewardTests shares. An
 * entry first prepares the profile, preferences, config or chest, then opens a popup, taps its way
 * to it or grants the reward that brings it up. That order matters, because the popup is to show
 * the prepared state.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Result;

internal sealed class RewardSamples : ISamples
{
    public Sample[] All =>
    [
        new("Rewards/home", game =>
        {
            // The restart inside this call comes before the chest is filled, and the message
            // afterwards has the song list that is already on screen drawn again.
            OpenCalendarDay(game, 9);
            FillChest();
            MessageBus.Annouce(new Message(MessageBusType.RefreshSongList));
        }),
        new("Rewards/free-hours", game =>
        {
            UnlockSongToFreePlayController.Grant(TimeSpan.FromHours(1));
            game.Run(0.5);
        }),
        new("Rewards/calendar", game =>
        {
            OpenCalendarDay(game, 9);
            game.Open(Scenes.DailyRewardPopUp);
        }),
        new("Rewards/calendar-first-day", game => game.Open(Scenes.DailyRewardPopUp)),
        new("Rewards/levels", game =>
        {
            var profile = PlayerDataService.Instance.GetPlayerData();
            profile.Level = 11;
            // Leaves the rewards above level 5 unclaimed, so the popup has both claimed and
            // claimable rows.
            foreach (var level in new[] { 2, 3, 4, 5 }) profile.ClaimedLevelReward(level);
            MessageBus.Annouce(new Message(MessageBusType.UserDataChanged));
            game.Tap("Purse/Level");
        }),
        new("Rewards/calendar-gift", game =>
        {
            OpenCalendarDay(game, 9);
            game.Open(Scenes.DailyRewardPopUp);
            game.Tap("Claim");
        }),
        new("Rewards/gift", game => game.Open(Scenes.GiftPopUp)),
        new("Rewards/song-waits", game => game.Open(Scenes.RewardSongPopup2)),
        new("Rewards/won-songs", _ => RewardSongs.Win(2, REWARD_FOR.MISSION, "")),
        new("Rewards/won-everything", _ => RewardSongs.Win(30, REWARD_FOR.MISSION, "")),
        new("Rewards/progression", _ =>
        {
            Prefs.SetInt(GameConsts.COUNT_COIN_SONG, 320);
            ProgressionSongReward.Claim("");
            // The claim at 320 may have put up popups of its own; closing them leaves the
            // progression popup alone in view, with a step already paid.
            ViewFramework.CloseAllPopups();
            ProgressionSongReward.ShowPopup(250, "home");
        }),
        new("Rewards/chest", _ =>
        {
            FillChest();
            MegaChestPopup.Open();
        }),
        new("Rewards/ad-bar", _ =>
        {
            MakeAdsDue();
            PlayerDataService.Instance.GetPlayerData().SyncLocalData.RewardSongData.CurrentWatched = 2;
            ProgressionFSReward.ShowProgressionFS(true, () => { }, true, "", "");
            // Holds the popup before its ad.
            GameDriver.Find<ProgressionFSReward>().Enabled = false;
        }),
        new("Rewards/shard-song", game =>
        {
            WinShards(SongShards.Needed, () => { });
            game.Run(1.5);
        }),
    ];

    /// <summary>
    /// Turns off the start condition and sets the interval to zero, so an ad may come at once. This
    /// changes the shared config and is not undone here.
    /// </summary>
    public static void MakeAdsDue() => (ConfigManager.Instance.spinoffConfig!.me_start15_ads, ConfigManager.Instance.spinoffConfig.ISAdsInterval) = (false, 0);

    /// <summary>The steps of a battle's result around the shards of a second place.</summary>
    public static ResultSongShardComponent WinShards(int shards, Action closeResult)
    {
        // Two bars are needed because place 1 counts from zero and so picks the second one.
        Template.Provide("Tests/Shards", """
            <Node><UiCanvas Depth="20" />
              <Include template="Rewards/ShardBar" id="first" offset="0 360" /><Include template="Rewards/ShardBar" id="second" offset="0 320" />
              <Include template="Rewards/SongShards"><ResultSongShardComponent sliderSongShards="#first #second" /></Include>
            </Node>
            """);
        var view = Template.Find("Tests/Shards").Build(null).GetInChildren<ResultSongShardComponent>()!;
        var system = new ResultSongShardSystem(view, closeResult, place: 1);
        // The shards are added before the system saves and shows them. With Needed + 3, one song
        // is won and 3 shards stay owned.
        PlayerDataService.Instance.GetPlayerData().SyncLocalData.CurrentSongShard += shards;
        system.SaveSong();
        system.UpdateProgress(SongShardPlace.Result);
        return view;
    }

    /// <summary>
    /// Goes through the same handler as a watched ad, so the count and IsFull stay in step; a full
    /// chest is left as it is.
    /// </summary>
    private static void FillChest()
    {
        while (!MegaChestController.IsFull) MegaChestController.HandleEventAdsFS();
    }

    /// <summary>
    /// Afterwards the given number of days is claimed and the next can be claimed without moving
    /// the clock. The restart is part of this: in the first session the calendar has nothing to
    /// claim.
    /// </summary>
    private static void OpenCalendarDay(GameDriver game, int claimed)
    {
        game.Restart();
        PlayerDataService.Instance.GMClaimReward(claimed);
    }
}
