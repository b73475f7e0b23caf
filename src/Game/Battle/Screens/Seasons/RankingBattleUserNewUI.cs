using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A player's row with the chest of the tier. A click on the chest tells what is in it.</summary>
public sealed class RankingBattleUserNewUI : RankingBattleUser
{
    private const float PADDING_TOP = 40;
    private const float ScaleSeconds = 0.1f;
    private const float ShownSeconds = 5;

    private static readonly Vector2 HIDE_POPUP = new(1, 0);

    /// <summary>By the tier; the last one also stands for all further tiers.</summary>
    public List<Sprite> chests = [];
    public UiImage chestImg = null!;
    public UiImage chestImgPopup = null!;

    /// <summary>The bubble that tells what the chest holds.</summary>
    public Node popup = null!;
    public UiText rankChestTxt = null!;
    public UiText rewardChestTxt = null!;

    /// <summary>Holds both texts; the bubble is as high as it is.</summary>
    public Node rankChestRect = null!;

    private Tween? _seq;

    public override void OnCreate()
    {
        HideRewardPopup();
        this.Listen(MessageBusType.ChestRankingTap, OnChestTap, Until.Destroyed);
    }

    public override void OnDisable()
    {
        if (World.IsRunning) HideRewardPopup();
    }

    public override void SetData(RankingBattleModeModel row)
    {
        if (row != Data) HideRewardPopup();
        base.SetData(row);
        AddNewUI(row.promotionData);
    }

    [Bindable]
    public void ChestClicked()
    {
        HideRewardPopup();
        OpenTowardsMiddle();
        popup.Active = true;
        Layout.Now(popup);
        popup.Rect!.SizeDelta = popup.Rect.SizeDelta with { Y = PADDING_TOP + rankChestRect.Rect!.Height };
        _seq = new TweenSequence(popup)
            .Append(popup.ScaleTo(1, ScaleSeconds))
            .Interval(ShownSeconds)
            .Append(popup.ScaleTo(HIDE_POPUP, ScaleSeconds))
            .Then(HideRewardPopup);
        MessageBus.Annouce(new Message(MessageBusType.ChestRankingTap, Data));
    }

    public void HideRewardPopup()
    {
        _seq?.Kill();
        _seq = null;
        popup.Scale = HIDE_POPUP;
        popup.Active = false;
    }

    /// <summary>Only one bubble is open at a time, and none after a tap beside it.</summary>
    private void OnChestTap(Message message)
    {
        if (IsWorking && message.data != Data) HideRewardPopup();
    }

    private void AddNewUI(PromotionText tier)
    {
        chestImg.Node.Active = tier.rank >= 0;
        if (tier.rank < 0) return;
        if (tier.rewardIdx >= chests.Count) LogV2.LogWarning($"reward idx is too large: {tier.rewardIdx}");
        chestImg.Sprite = chests[Math.Min(tier.rewardIdx, chests.Count - 1)];
        chestImgPopup.Sprite = chestImg.Sprite;
        rankChestTxt.Text = tier.title;
        rewardChestTxt.Text = tier.content.TrimEnd();
    }

    /// <summary>Rows in the upper half of the screen open downwards, over the rows below them.</summary>
    private void OpenTowardsMiddle()
    {
        var isUpper = Node.ScreenBounds().Center.Y > Screen.Height / 2;
        var rect = popup.Rect!;
        rect.AnchorMin = rect.AnchorMin with { Y = isUpper ? 0 : 1 };
        rect.AnchorMax = rect.AnchorMax with { Y = isUpper ? 0 : 1 };
        rect.Pivot = rect.Pivot with { Y = isUpper ? 1 : 0 };
        Node.SiblingIndex = Node.Parent!.Children.Count - 1;
    }
}
