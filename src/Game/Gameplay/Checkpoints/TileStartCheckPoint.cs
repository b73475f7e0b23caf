using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A second start tile, which begins the song at the player's checkpoint. Members and those with a booster may always use it;
/// others are offered membership, or in a test a video.
/// </summary>
public sealed class TileStartCheckPoint : TileStart
{
    public const string STATE_REWARDED = "rewarded";
    public const string STATE_DIAMOND = "diamond";
    public const string STATE_VIP_ONLY = "viponly";
    public const string STATE_FREE_FOR_VIP = "freeforvip";

    private const string Placement = "skip_to_checkpoint";

    /// <summary>How the player gets in.</summary>
    public UiStates visualState = null!;

    /// <summary>Which checkpoint it is.</summary>
    public UiStates starState = null!;

    /// <summary>The price in the state that asks for diamonds, and where it is shown.</summary>
    public int diamondForStart = 100;
    public UiNumber? numberView;

    /// <summary>A booster pays for the start.</summary>
    public bool freeForBoost;

    private CheckpointDataModel? checkpointData;
    private string checkpointType = "";
    private int numRewardCheckPoint;

    /// <summary>The game begins as soon as the player is a member.</summary>
    private bool shouldStart;

    /// <summary>The video was watched; the game begins when it closes.</summary>
    private bool completeRWAds;

    private bool IsBoosted => freeForBoost || Profile.Inventory.infCheckpoint > 0;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static string SongKey => GlobalService.Instance.CurrentSongPlay?.GetCorrectSongId() ?? "";

    /// <summary>The checkpoint that so many stars and crowns stand for; -1 before the first.</summary>
    public static int ClampCheckpointToEndLoop(int star) => Checkpoints.Reached(star);

    public static bool IsEndLoopCheckpoint(int star) => Array.IndexOf(Checkpoints.EndsOfLoops, star) >= 0;

    /// <summary>Moves all pictures of a tile to a layer.</summary>
    public static void SetSortingLayer(Node node, SortingLayer layer)
    {
        foreach (var picture in node.AllInChildren<SpriteRenderer>(includeInactive: true)) picture.SortingLayer = layer;
    }

    public override void OnCreate()
    {
        var game = Game;
        game.OnCalculateCheckpointComplete += InitData;
        UntilDestroyed(() => game.OnCalculateCheckpointComplete -= InitData);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        DayPass.Follow(this, OnProductPurchased, Until.Destroyed);
        this.Listen(MessageBusType.VideoAdsRewarded, OnVideoRewarded, Until.Destroyed);
        this.Listen(MessageBusType.RewardClose, OnVideoClosed, Until.Destroyed);
        this.Listen(MessageBusType.ShowRewardTimeOut, OnVideoFailed, Until.Destroyed);
        this.Listen(MessageBusType.ShowRewardFail, OnVideoFailed, Until.Destroyed);
    }

    public override void ShowAtLane(int laneIndex)
    {
        base.ShowAtLane(laneIndex);
        InitData(Profile.GetSongCheckpoint(SongKey));
    }

    public override void OnPress(Press press)
    {
        if (!IsWaiting || checkpointData == null) return;
        if (GlobalService.Instance.isSkipCheckPointOnboarding)
        {
            GlobalService.Instance.isSkipCheckPointOnboarding = false;
            MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboardingDone, false));
        }

        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("song_start_checkpoint",
            new() { ["for"] = checkpointType, ["count"] = $"{checkpointData.star}star" });
        if (IsBoosted || checkpointType == STATE_FREE_FOR_VIP) playSongCheckPoint();
        else if (checkpointType == STATE_REWARDED) AdHelper.Instance.ShowRewardedVideoAds(TypeReward.SongPlayCheckPoint, "", "checkpoint");
        else if (checkpointType == STATE_DIAMOND) UseDiamondForCheckpoint();
        else if (checkpointType == STATE_VIP_ONLY) OfferMembership();
    }

    /// <summary>Sets how the player gets in. A tile that a booster pays for looks free.</summary>
    public void UpdateState(string state)
    {
        if (checkpointData == null) return;
        checkpointType = state;
        visualState.Set(IsBoosted ? STATE_FREE_FOR_VIP : state, animated: false);
        starState.Set(checkpointData.star.ToString(CultureInfo.InvariantCulture), animated: false);
        if (numberView.Alive()) numberView.Value = diamondForStart;
    }

    /// <summary>The player's checkpoint of the song; without one there is no tile.</summary>
    private void InitData(CheckpointDataModel? checkpoint)
    {
        checkpointData = null;
        completeRWAds = false;
        var star = ClampCheckpointToEndLoop(checkpoint?.star ?? 0);
        Node.Active = star > 0 && !PlayerDataService.Instance.IsInForceTutorial()
            && Profile.GetPlayerSongData(SongKey, out var record) && record.star + record.crown > 0;
        if (!Node.Active) return;
        checkpointData = checkpoint!;
        checkpointData.star = star;
        numRewardCheckPoint = Profile.GetPlayerSongData(SongKey, out var song) ? song.numAdsCheckPoint : 0;
        if (PlayerDataService.Instance.GetVipPass()) UpdateState(STATE_FREE_FOR_VIP);
        else UpdateState(numRewardCheckPoint < ReadVideosAllowed() ? STATE_REWARDED : STATE_VIP_ONLY);
    }

    /// <summary>How often a song can be begun here for a video.</summary>
    private static int ReadVideosAllowed()
    {
        var tests = AbtestController.Instance;
        if (tests.GetOptionAb(ABName.AB_REWARD_ADS_CHECKPOINT) < 0) return 0;
        var allowed = int.TryParse(tests.GetDataOptionAb(ABName.AB_REWARD_ADS_CHECKPOINT), CultureInfo.InvariantCulture, out var count)
            ? count : 0;
        ConfigManager.Instance.configsFrb.numRewardAdsForCheckPoint = allowed;
        return allowed;
    }

    private void UseDiamondForCheckpoint()
    {
        var player = PlayerDataService.Instance;
        if (player.GetRuby() >= diamondForStart)
        {
            player.AddRuby(-diamondForStart, false);
            playSongCheckPoint();
        }
        else if (!player.GetVipPass() && VipSubcriptionCtrl.CanShowVipByContextual)
        {
            VipSubcriptionCtrl.OpenVipSubPopup("", "revive", STATE_DIAMOND);
        }
        else
        {
            OpenShopData.OpenForDiamonds();
        }
    }

    private void OfferMembership()
    {
        shouldStart = true;
        // A player who declines it here may accept another offer, and has not asked for a start then.
        VipSubcriptionCtrl.OpenVipSubPopup(Placement, Placement, "checkpoint",
            () => shouldStart &= PlayerDataService.Instance.GetVipPass());
    }

    private void OnProductPurchased()
    {
        // An offer that was declined here may be taken later, in the middle of the game.
        if (!IsWaiting || !PlayerDataService.Instance.GetVipPass()) return;
        UpdateState(STATE_FREE_FOR_VIP);
        if (!shouldStart) return;
        shouldStart = false;
        playSongCheckPoint();
        Game.CheckShieldGameplay();
    }

    private void OnVideoRewarded(Message message)
    {
        completeRWAds = message.data is TypeReward.SongPlayCheckPoint;
        // No close follows a reward that comes late, or that is paid for a missing video.
        if (completeRWAds && !AdCard.IsOpen) CompleteRewardCheckpoint();
    }

    private void OnVideoClosed()
    {
        if (completeRWAds) CompleteRewardCheckpoint();
    }

    private void OnVideoFailed()
    {
        completeRWAds = false;
        UpdateState(checkpointType);
    }

    private void CompleteRewardCheckpoint()
    {
        if (!Node.Active || !IsWaiting || checkpointData == null) return;
        completeRWAds = false;
        Profile.UpdateNumAdsCheckPoint(SongKey, ++numRewardCheckPoint);
        playSongCheckPoint();
    }

    private void playSongCheckPoint()
    {
        if (checkpointData is not { } checkpoint) return;
        TellBegins(checkpoint);
        Game.StartSkipGameToCheckPoint(checkpoint, () => TellStarted(checkpoint));
    }
}
