namespace Starlume;

/// <summary>Claimed rewards, unlocked avatars and linked accounts.</summary>
public partial class PlayerDataModel
{
    public Dictionary<string, AccountInfo> LinkedAccounts => linked_accounts;

    /// <summary>The calendar of daily rewards was completed and is no longer offered.</summary>
    public void SetRewardToLoop()
    {
        (dailyRewardNormal ??= new()).loop = true;
        NeedSave();
    }

    /// <summary>Marks today's reward as claimed, or opens it again.</summary>
    public void ActiveReward(bool isActive)
    {
        (dailyRewardNormal ??= new()).claimed = isActive;
        NeedSave();
    }

    public void ResetTimeDailyReward(long time)
    {
        if (dailyRewardNormal is not null)
            dailyRewardNormal.timeOpen = time;
        NeedSave();
    }

    public void ClaimedLevelReward(int levelClaim)
    {
        (level_reward_claimed ??= []).Add(levelClaim);
        NeedSave();
    }

    public void AddUnlockAvatar(string avatarId)
    {
        if (unlockedAvatars.TryAdd(avatarId, avatarId))
            NeedSave();
    }

    /// <summary>Links an account, one of each type. The caller saves.</summary>
    public bool AddLinkAccount(AccountInfo? info) => info is not null && linked_accounts.TryAdd(info.type, info);

    /// <summary>Unlinks an account when it is the one that is linked. The caller saves.</summary>
    public bool RemoveLinkAccount(string? acc_type, string? acc_id) =>
        !string.IsNullOrEmpty(acc_type) && !string.IsNullOrEmpty(acc_id)
        && linked_accounts.TryGetValue(acc_type, out var account) && account.account_id == acc_id
        && linked_accounts.Remove(acc_type);

    /// <summary>Always false: accounts are linked by <see cref="AddLinkAccount"/>. The sign-in still asks.</summary>
    public bool CheckLinkAccount(string type, string id) => false;

    public bool LinkAccountIfNeed(string type, string id, string name, string email) => false;
}
