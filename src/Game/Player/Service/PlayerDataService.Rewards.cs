using Starlume.Engine;

namespace Starlume;

/// <summary>Rewards of days and levels, and results of battles.</summary>
public partial class PlayerDataService
{
    private const int LastDailyReward = 28;

    /// <summary>Place of the ad reward's minutes in the remote list of its values.</summary>
    private const int AdRewardMinutes = 2;

    public DailyRewardWithAds? GetDailyRewardAdsData() => GetPlayerData().DailyRewardAds;

    public void UpdateStateDailyRewardAds(bool isActive)
    {
        GetPlayerData().DailyRewardAds = new DailyRewardWithAds(isActive) { realActive = GetDailyRewardAdsData()?.realActive ?? false };
        Save();
    }

    /// <summary>The video reward still runs. A clock that was set back ends it.</summary>
    public bool IsActveDailyRewardWithAds()
    {
        if (GetDailyRewardAdsData() is not { isActive: true } reward)
            return false;
        var passed = Clock.Now - new DateTime(reward.timeCache);
        var minutes = ConfigManager.Instance.configsFrb.DailyAdOfferReward.ElementAtOrDefault(AdRewardMinutes);
        if (passed >= TimeSpan.Zero && passed.TotalMinutes <= minutes)
            return true;
        reward.isActive = false;
        GetPlayerData().NeedSave();
        return false;
    }

    /// <summary>A game begins: what holds now decides about its experience.</summary>
    public void UpdateRealRewardAdsWhenPlaySong()
    {
        if (GetDailyRewardAdsData() is { } reward)
            reward.realActive = IsActveDailyRewardWithAds();
    }

    public bool IsActveDailyRewardWithAdsForDoubleExp() => GetDailyRewardAdsData() is { realActive: true };

    public DailyRewardNormalUserClaimed GetUserDailyReward() => GetPlayerData().dailyRewardNormal ??= new();

    public void SetLoopForDailyReward() => GetPlayerData().SetRewardToLoop();

    /// <summary>Offers the calendar once a day, not on the first one, and no more once it is completed.</summary>
    public bool CanShowDailyRewardNormalPopUp()
    {
        if (VipSubcriptionCtrl.StopFeatures || isNewUser)
            return false;
        var reward = GetUserDailyReward();
        if (reward.loop)
            return false;
        if (reward.timeOpen <= 0)
            return true;
        var (today, claimed) = (GlobalService.Instance.GetTimeLocal().Date, new DateTime(reward.timeOpen).Date);
        if (today < claimed)
        {
            // The clock was ahead at the last claim. The player waits a day, not until that date.
            reward.timeOpen = today.Ticks;
            GetPlayerData().NeedSave();
        }
        return today > claimed;
    }

    public void ResetDailyRewardState()
    {
        if (GetPlayerData().dailyRewardNormal is { } reward && new DateTime(reward.timeOpen).Date < Clock.Today)
            GetPlayerData().ActiveReward(false);
    }

    /// <summary>Gives the reward of a day of the calendar, once a day; the last day completes it.</summary>
    public void UpdateDayClaimDailyReward(int currClaimed)
    {
        var old = GetUserDailyReward();
        if (old.claimed || ConfigManager.Instance.Config_daily_reward?.GetDailyRewardWithDay(currClaimed) is not { } reward)
            return;
        if (reward.coin >= 1)
            AddCoin(reward.coin);
        else if (reward.diamond >= 1)
            AddRuby(reward.diamond, false);
        else if (reward.continue_item >= 1)
            AddCoin(ConfigManager.Instance.configsFrb is { isContinueByContinueItem: false } config
                ? config.coinRewardWhenOffContinueItemInDailyBonus : 0);
        var completed = currClaimed >= LastDailyReward;
        GetPlayerData().DailyRewardNormal = new DailyRewardNormalUserClaimed
        {
            claimed = true,
            currentClaimed = completed ? 0 : currClaimed,
            timeOpen = GlobalService.Instance.GetTimeLocal().Ticks,
            loop = completed || old.loop,
        };
        Save();
        NotificationsManager.CheckNotifi(NotificationType.G2_dailyReward);
    }

    /// <summary>For testers: the calendar goes on after that day.</summary>
    public void GMClaimReward(int day)
    {
        GetPlayerData().DailyRewardNormal = new DailyRewardNormalUserClaimed { currentClaimed = day };
        ForceSave(true);
    }

    /// <summary><see cref="ConfigLevelReward.Claimed"/>, <see cref="ConfigLevelReward.Reached"/> or 0.</summary>
    public int GetStateLevelReward(int level)
    {
        var profile = GetPlayerData();
        return profile.Level_reward_claimed?.Contains(level) == true ? ConfigLevelReward.Claimed
            : profile.Level >= level ? ConfigLevelReward.Reached : 0;
    }

    /// <summary>Coins are paid for a level's song that is open to the player by then, or that has left the catalogue.</summary>
    public static bool IsPaidInCoins(ConfigLevelRewardModel reward) => reward.song > 0
        && ConfigManager.Instance.configSongData is { } songs
        && (songs.GetSongDataItemById(reward.song) is not { } song || SongOffer.WithoutPasses(song).IsOpen);

    public void AddLevelRewardForUser(ConfigLevelRewardModel reward)
    {
        AddRuby(reward.diamond, false);
        AddCoin(reward.coin);
        if (IsPaidInCoins(reward))
        {
            AddCoin(RewardSongs.CoinsPerMissingSong);
        }
        else if (reward.song > 0)
        {
            Own(PlayerSongModel.KeyOf(reward.song, ""), GlobalService.Instance.GetCurrentTime().Ticks);
            Announce(MessageBusType.OnBuySong);
        }
        GetPlayerData().ClaimedLevelReward(reward.level);
    }

    /// <summary>The word hunt runs through seven cycles, whose rewards can then be claimed anew.</summary>
    public void IncreaseWordHuntCycle()
    {
        var profile = GetPlayerData();
        profile.countCycleWordHunt = (profile.countCycleWordHunt + 1) % 7;
        if (profile.countCycleWordHunt == 0)
            profile.claimedWordHunts = [];
        profile.NeedSave();
    }

    /// <summary>Gives the rewards of a step of the word hunt, once in a cycle.</summary>
    public void ClaimWordHuntReward(int index, QuestReward[]? rewards)
    {
        var claimed = GetPlayerData().claimedWordHunts ??= [];
        if (rewards is null || claimed.Contains(index))
            return;
        // Won songs are uploaded at once, and the claim must go with them.
        claimed.Add(index);
        foreach (var reward in rewards)
            reward.Reward("word_hunt");
        Announce(MessageBusType.ClaimWordHunt);
        ForceSave(true);
    }

    public void AddWinLoseOnlineResult(bool isWin)
    {
        GetPlayerData().UpdateWinLose(isWin);
        Save();
    }

    public int GetOnlineWin() => GetPlayerData().online_win;

    public int GetOnlineLose() => GetPlayerData().online_lose;

    public int GetTotalOnline() => GetOnlineWin() + GetOnlineLose();

    public void AddEloSystem(int points) => GetPlayerData().Elo_system += points;

    public void MinusEloSystem(int points) => GetPlayerData().Elo_system -= points;

    public int GetEloSystem() => GetPlayerData().Elo_system;
}
