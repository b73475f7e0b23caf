/*
 * Draws one avatar cell from its id, its selection and its unlock type, and redraws it whenever
 * one of them is set. A click is only passed on through OnClick; the owner decides what gets
 * selected. The unlock type is kept in the preferences under the id, so the id must be set before
 * the type.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What an avatar costs. The names are stored.</summary>
public enum UnlockType { Free, RewardedAd, VIP }

/// <summary>One avatar in a grid (template "Profile/AvatarCell").</summary>
public sealed class AvatarSelectItem : Component
{
    public UiImage picture = null!;
    public Node checkMark = null!;
    public Node highlight = null!;

    /// <summary>The shade with the lock on it.</summary>
    public Node lockOverlay = null!;

    /// <summary>Holds until a kind is assigned.</summary>
    public UnlockType baseUnlockType;

    private UnlockType? _unlockType;

    public Signal<AvatarSelectItem> OnClick { get; } = new();

    public bool IsLocked => UnlockType == UnlockType.RewardedAd;

    public string AvatarId
    {
        get;
        set
        {
            field = value;
            Draw();
        }
    } = "";

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Draw();
        }
    }

    public UnlockType UnlockType
    {
        // A base type of Free ignores the preferences; otherwise a missing or unknown name counts
        // as RewardedAd. The result is cached at the first read, which the drawing in the AvatarId
        // setter already causes.
        get => _unlockType ??= baseUnlockType == UnlockType.Free ? UnlockType.Free
            : Enum.TryParse<UnlockType>(Prefs.GetString(AvatarId), out var stored) ? stored : UnlockType.RewardedAd;
        set
        {
            _unlockType = value;
            Prefs.SetString(AvatarId, value.ToString());
            Prefs.SaveSoon();
            Draw();
        }
    }

    public override void OnEnable() => Listen(Node.Need<UiButton>().Click, () => OnClick.Raise(this));

    private void Draw()
    {
        picture.Sprite = ResourcesManager.Instance.GetAvatar(AvatarId);
        // A locked cell can be selected, to be unlocked: it then shows the highlight and the lock
        // but no check mark.
        checkMark.Active = IsSelected && !IsLocked;
        highlight.Active = IsSelected;
        lockOverlay.Active = IsLocked;
    }
}
