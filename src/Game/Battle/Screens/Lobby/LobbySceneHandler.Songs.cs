using Starlume.Engine;

namespace Starlume;

// What the lobby tells and offers about the choice of the song.
public sealed partial class LobbySceneHandler
{
    private const float TIME_DELAY_CHECK_SONG = 0.5f;
    private const string STATE = "unlimit_songchange";
    private const string FROM_SCENE = "online";

    /// <summary>Offers the membership to the host.</summary>
    public Node bannerVipBtn = null!;

    /// <summary>Offers a change of the song for a video. It is shown nowhere, since the choice is free.</summary>
    public Node rewardVidBtn = null!;
    public UiText freeBenefitTxt = null!;
    public Node changeBtn = null!;

    /// <summary>Marks the change of the song as one of the members' benefits.</summary>
    public Node vipObj = null!;

    /// <summary>Half a second after it is set, the room's song is checked against what its members can play.</summary>
    public bool needCheckSongApplicable;

    private float counterApplicable;
    private bool showRewardBtn;

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.SongChangeDay, completeAd);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
    }

    [Bindable]
    public void OnVipBannerClicked()
    {
        if (!BattleOffer.IsMember) VipSubcriptionCtrl.OpenVipSubPopup("battlemode_song", FROM_SCENE, STATE);
    }

    [Bindable]
    public void OnRewardVidClicked() => AdHelper.Instance.ShowRewardedVideoAds(TypeReward.SongChangeDay, FROM_SCENE, "onlinesearch");

    public void completeAd()
    {
        BattleOffer.SongChanges.Add();
        showRewardBtn = false;
        rewardVidBtn.Active = false;
        changeBtn.Active = true;
    }

    public void OnProductPurchased()
    {
        showRewardBtn = false;
        rewardVidBtn.Active = false;
        bannerVipBtn.Active = false;
        ShowChangeHint(isForAll: true);
    }

    /// <summary>Takes the song away if a member of the room cannot play it, and lets the host choose another.</summary>
    public void CheckSongApplicable()
    {
        if (Room is not { songData: { } record } room) return;
        if (ConfigManager.Instance.ConfigOnlineSong?.GetSongDataItemById(record.songId) is not { } song) return;
        if (song.IsSongApplicableForCustomMatch(room.list_player_view)) return;
        OnRoomResetSong();
        ResetRoomSong();
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            type = MessagePopupType.Confirm,
            title = Localization.Get("323"),
            content = Localization.Get("972"),
            OnConfirm = () => Tween.Call(this, 0.25f, songItem.OpenSelectOnlineSongPopup),
        });
    }

    private void SetupSongOffer()
    {
        showRewardBtn = false;
        if (!BattleOffer.IsOn) return;
        freeBenefitTxt.SetKey("1001", BattleOffer.SongChangesPerDay);
        showRewardBtn = BattleOffer.SongChanges.Read() < BattleOffer.SongChangesPerDay && !BattleOffer.IsMember;
    }

    private void ShowSongOffer()
    {
        bannerVipBtn.Active = false;
        rewardVidBtn.Active = false;
        ShowChangeHint(ABTestManager.Instance.ABTestNextEvolution.isUsingCustomMatch || BattleOffer.IsMember);
    }

    private void ShowVipOffer()
    {
        bannerVipBtn.Active = BattleOffer.IsOn && IsOwner() && !BattleOffer.IsMember;
        if (BattleOffer.IsOn && IsOwner() && showRewardBtn) ShowChangeHint(isForAll: true);
    }

    private void ShowChangeHint(bool isForAll)
    {
        changeBtn.Active = true;
        vipObj.Active = !isForAll;
    }

    private void TickSongCheck()
    {
        if (!needCheckSongApplicable) return;
        counterApplicable += Clock.Delta;
        if (counterApplicable <= TIME_DELAY_CHECK_SONG) return;
        needCheckSongApplicable = false;
        counterApplicable = 0;
        CheckSongApplicable();
    }
}
