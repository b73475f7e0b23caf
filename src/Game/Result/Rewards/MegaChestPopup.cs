/*
 * Fills one row for each reward kind from MegaChestController, which holds the count of ads, the
 * choices and the amounts. A click runs the callback that the row got in Fill, which leads to the
 * popup's Claim; if the controller accepts the claim, the popup plays the sound, names the reward
 * and closes.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The mega chest: how full it is and what it holds. A full one lets the player take one reward.</summary>
public sealed class MegaChestPopup : StateView
{
    public UiText text = null!;
    public RewardBar bar = null!;

    /// <summary>One for each <see cref="MegaRewardKind"/>, in its order.</summary>
    public List<MegaRewardRow> rows = [];

    public static void Open() => ViewFramework.OpenPopup(nameof(MegaChestPopup));

    public override void OnSet(object? data)
    {
        text.Key = MegaChestController.IsFull ? "reward.chest_choose" : "reward.chest_hint";
        bar.Show(MegaChestController.AdsCount, MegaChestController.AdsNeeded);
        // Zip pairs by position, so reordering the enum or the rows would put rewards on the wrong
        // rows.
        foreach (var (kind, row) in Enum.GetValues<MegaRewardKind>().Zip(rows)) row.Fill(kind, () => Claim(kind, row));
    }

    private void Claim(MegaRewardKind kind, MegaRewardRow row)
    {
        // A refused claim leaves the popup open and unchanged.
        if (!MegaChestController.Claim(kind)) return;
        AudioEffectManager.Instance.PlayOpenChestEffect();
        if (kind != MegaRewardKind.song) Zelltone.Playlist.UI.ToastMessage.Instance.ShowText($"{row.label.Text}\n{row.amount.Text}", 0.5f);
        Close();
    }
}

/// <summary>One of the chest's rewards.</summary>
public sealed class MegaRewardRow : Component
{
    public UiText label = null!;
    public UiText amount = null!;
    public Node claim = null!;
    public Node locked = null!;

    private Action? _onClaim;

    public void Fill(MegaRewardKind kind, Action onClaim)
    {
        _onClaim = onClaim;
        // A kind that is not among the choices hides its whole row, whatever the claim and lock
        // nodes say.
        Node.Active = MegaChestController.Choices.Contains(kind);
        (claim.Active, locked.Active) = (MegaChestController.IsFull, !MegaChestController.IsFull);
        if (kind == MegaRewardKind.free_song_hour) amount.SetKey("reward.minutes", MegaChestController.AmountOf(kind));
        else amount.Text = $"+{MegaChestController.AmountOf(kind)}";
    }

    [Bindable]
    public void OnClaim() => _onClaim?.Invoke();
}
