/*
 * Shows songs that were already given, or a closed gift when the data carries none. OnSet picks
 * the path: given songs go straight to Show, while the gift waits for OnClaim to claim the waiting
 * songs and pass them to Show. A global reward-screen flag is raised in OnSet and lowered in
 * Close. RewardSongCard adds the mega chest's record and the closing of popups to playing a song.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows won songs as cards that play them. Songs that still wait to be claimed come as a closed gift first.</summary>
public sealed class RewardSongPopup2 : StateView
{
    /// <summary>More cards than this scroll.</summary>
    private const float MostRowsInView = 3.5f;

    // Of the chest's sounds
    private const int Arrives = 0;
    private const int Opens = 2;

    public UiText title = null!;
    public Node gift = null!;
    public Node won = null!;
    public UiList list = null!;
    public UiLayoutItem listSize = null!;
    public Node coins = null!;
    public UiNumber coinsWon = null!;

    private RewardSongPopupData _data = new();

    public override void OnSet(object? data)
    {
        // Data of another type, or null, becomes a gift without rewards, so the waiting songs are
        // offered.
        _data = data as RewardSongPopupData ?? new() { reward_for = REWARD_FOR.INTERSTITIAL_ADS_REWARD_SONG4 };
        GlobalService.Instance.isInRewardScreen = true;
        if (_data.rewards is { } rewards) Show(rewards);
        else AudioEffectManager.Instance.PlayChestSoundEffect(Arrives);
    }

    [Bindable]
    public void OnClaim()
    {
        // Show hides the gift, so a second tap cannot claim again.
        if (!gift.Active) return;
        if (RewardSongs.Waiting < 1) Close();
        else Show(RewardSongs.ClaimWaiting(_data.from));
    }

    public override void Close()
    {
        // A repeated call would log the closing twice.
        if (!IsOpen) return;
        GlobalService.Instance.isInRewardScreen = false;
        AnalyticsHelper.LogRewardSongClose();
        base.Close();
    }

    private void Show(WonSongs rewards)
    {
        var (songs, profile) = (rewards.Songs, PlayerDataService.Instance.GetPlayerData());
        gift.Active = false;
        won.Active = true;
        title.Key = _data.from == ResultSongShardSystem.Origin ? "reward.shards_full" : "reward.yours";
        coins.Active = rewards.Coins > 0;
        coinsWon.Value = rewards.Coins;
        list.Node.Active = songs.Count > 0;
        var rowHeight = list.Templates[0].Rect!.Height + list.Spacing;
        // Two songs take two rows of height, five take 3.5 and scroll.
        listSize.Preferred = new(-1, Math.Min(songs.Count, MostRowsInView) * rowHeight);
        list.Show(songs.Count, (rows, index) =>
        {
            var card = rows.NewRow("WonSong").Need<SongCardUGUI>();
            // Positions start at 1 here; LogReplay takes the 1 off again.
            card.tempPos = index + 1;
            card.Model = songs[index];
            return card.Node;
        });
        won.PopIn();
        AudioEffectManager.Instance.PlayChestSoundEffect(Opens);
        AnalyticsHelper.LogRewardSongShown(songs.FirstOrDefault()?.songName ?? "", profile.SyncLocalData.RewardSongData.CurrentDailyClaim);
        // Other rewards leave the word hunt's flag as it is.
        if (_data.reward_for != REWARD_FOR.WORD_HUNT) return;
        profile.SyncLocalData.wordHuntReward = false;
        profile.NeedSave();
    }
}

/// <summary>The card of a won song. Playing it also closes the popups that led to it.</summary>
public sealed class RewardSongCard : SongCardUGUI
{
    protected override void Play()
    {
        // Set before the base call, so whatever the start triggers can already read it. Songs from
        // elsewhere leave the earlier id in place.
        if (MegaChestController.isMegaUnlocked(Model.id)) MegaChestController.idSongClickedInReward = Model.id;
        AnalyticsHelper.LogSongStartUnique(isNormal: false, Model);
        base.Play();
        ViewFramework.CloseAllPopups();
    }

    protected override void LogReplay() => AnalyticsHelper.LogSongReplayMM(isNormal: false, tempPos - 1, Model);
}
