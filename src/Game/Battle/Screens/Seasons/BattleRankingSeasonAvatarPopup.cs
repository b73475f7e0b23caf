/*
 * Shows a copy of the item for each avatar the player can choose, and applies a choice at once. A
 * click on an item raises a static event; the popup handles it by moving the selection mark,
 * storing the avatar and loading the large picture. The avatar already in use goes through the
 * same handler when the list is built. The message to other views and the forced save wait until
 * the popup is disabled. Notification marks refresh on that message and compare avatar ids with
 * the seen ones kept in the preferences.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets the player choose among the avatars that seasons have given, and the account's own picture.</summary>
public sealed class BattleRankingSeasonAvatarPopup : StateView
{
    public Node parent = null!;

    /// <summary>Copied for each avatar.</summary>
    public BattleRankingSeasonAvatarItem item = null!;

    /// <summary>The large picture of the chosen one.</summary>
    public UiImage avatar = null!;
    public Node? empty;

    private List<string> listAvatar = [];
    /// <summary>
    /// The item that carries the selection mark; null until the first selection.
    /// </summary>
    private BattleRankingSeasonAvatarItem? previous;
    /// <summary>
    /// Also set when OnSet selects the avatar in use, so a visit without a click can still end in
    /// the message and the save.
    /// </summary>
    private bool selectedAvatar;

    private static string AccountId => PlayerDataService.Instance.GetPlayerData().facebook_id;

    public override void OnEnable()
    {
        // The event is static and would keep calling this popup after it is disabled, hence the
        // paired removal.
        BattleRankingSeasonAvatarItem.OnSelectedAvatar += HandleSelectedAvatar;
        UntilDisabled(() => BattleRankingSeasonAvatarItem.OnSelectedAvatar -= HandleSelectedAvatar);
    }

    public override void OnSet(object? data)
    {
        if (data is not List<string> owned) return;
        // A copy, because the account's entry may be inserted below and the caller's list must
        // stay as it is.
        listAvatar = [.. owned];
        var current = APIRankingController.Instance.Avatar;
        if (AccountId.Length > 0)
        {
            var social = AccountId + BattleAvatars.Social;
            // An empty stored avatar stands for the account's picture, so it is turned into that
            // entry's id; otherwise no item would match it below.
            if (current.Length == 0) current = social;
            if (!listAvatar.Contains(social)) listAvatar.Insert(0, social);
        }

        empty.IfAlive()?.Active = listAvatar.Count == 0;
        // Stays null when no id matches the current avatar; the handler then returns without
        // selecting anything.
        BattleRankingSeasonAvatarItem? worn = null;
        foreach (var id in listAvatar)
        {
            var shown = item.Node.Copy(parent).Need<BattleRankingSeasonAvatarItem>();
            shown.Node.Active = true;
            shown.InitUI(id);
            if (id == current) worn = shown;
        }

        // Selecting marks all avatars as seen, so the new ones need their marks before.
        HandleSelectedAvatar(worn);
    }

    public void HandleSelectedAvatar(BattleRankingSeasonAvatarItem? chosen)
    {
        // A second click on the selected item ends here, without storing or loading again.
        if (!chosen.Alive() || chosen == previous) return;
        previous.IfAlive()?.StateSelected(false);
        selectedAvatar = true;
        chosen.StateSelected(true);
        previous = chosen;
        // The account's picture is stored as an empty string, the form that OnSet translates back.
        APIRankingController.Instance.SetAvatar(chosen.id.Contains(BattleAvatars.Social, StringComparison.Ordinal) ? "" : chosen.id);
        LoadAvatar(chosen.urlAvatar);
    }

    public void LoadAvatar(string url)
    {
        // Without an address the large picture keeps what it showed before.
        if (url.Length > 0) PictureView.On(avatar).Show(url);
    }

    [Bindable]
    public void BtnClose_Click()
    {
        LogEventPopupClosed();
        Close();
    }

    public override void OnKeyBack()
    {
        if (!SceneManager.Instance.GetIsLoadingShield()) BtnClose_Click();
    }

    public void LogEventPopupClosed()
    {
        var chosen = APIRankingController.Instance.Avatar;
        // With nothing stored, the log gets "fb" if there is an account id and "default" if not.
        AnalyticsHelper.LogAvatarChangeClosed(
            listAvatar.Count, chosen.Length > 0 ? chosen.ToLowerInvariant() : AccountId.Length > 0 ? "fb" : "default");
    }

    public override void OnDisable()
    {
        // Skipped if nothing was selected or the world is no longer running. Clearing the flag
        // keeps a later disable from saving again without a new selection.
        if (!selectedAvatar || !World.IsRunning) return;
        selectedAvatar = false;
        MessageBus.Annouce(new Message(MessageBusType.SetUserAvatar));
        PlayerDataService.Instance.ForceSave(true);
    }
}

/// <summary>One avatar to choose.</summary>
public sealed class BattleRankingSeasonAvatarItem : Component
{
    public UiImage avatar = null!;

    /// <summary>Its states are named after the kinds of avatars.</summary>
    public UiStates stateType = null!;
    public UiText typeTxt = null!;
    public AvatarNotification avatarNotification = null!;
    public Node boardWhite = null!;
    public Node selected = null!;

    public static event Action<BattleRankingSeasonAvatarItem> OnSelectedAvatar = static _ => { };

    public string id { get; private set; } = "";
    public string urlAvatar { get; private set; } = "";

    public void InitUI(string avatarId)
    {
        id = avatarId;
        urlAvatar = BattleAvatars.PictureOf(avatarId, "") ?? "";
        LoadAvatar(urlAvatar);
        var kind = APIRankingController.GetStorageAvatar(avatarId);
        // An avatar without a kind keeps the template's state.
        if (kind.Length > 0) stateType.Set(kind, animated: false);
        typeTxt.Text = BattleAvatars.KindOf(avatarId);
        StateSelected(false);
        // The id must be set before the refresh: with an empty id the mark would answer for the
        // whole list instead of this avatar.
        avatarNotification.id = avatarId;
        avatarNotification.Refresh();
    }

    public void LoadAvatar(string url) => PictureView.On(avatar).Show(url);

    public void StateSelected(bool isSelected)
    {
        selected.Active = isSelected;
        boardWhite.Active = !isSelected;
    }

    /// <summary>
    /// Only raises the event; the popup's handler changes the marks, so that the previous item
    /// loses its own.
    /// </summary>
    [Bindable]
    public void OnAvatar_Click() => OnSelectedAvatar(this);
}

/// <summary>Marks an avatar that the player has not seen yet; without an id, that there is any.</summary>
public sealed class AvatarNotification : Component
{
    public Node notification = null!;
    public string id = "";

    public override void OnEnable()
    {
        this.Listen(MessageBusType.SetUserAvatar, Refresh);
        Refresh();
    }

    public void Refresh() => notification.Active = id.Length > 0 ? CheckWithID(id) : CheckWithList();

    public static bool CheckWithID(string id) => !GetListCacheAvatar().Contains(id);

    /// <summary>
    /// Compares counts, not ids: two stored entries against three known avatars show the mark,
    /// three against three do not.
    /// </summary>
    public static bool CheckWithList() => GetListCacheAvatar().Count < APIRankingController.Instance.RankingData.allAvatar.Count;

    /// <summary>The avatars that the player has seen.</summary>
    public static List<string> GetListCacheAvatar() =>
        [.. Prefs.GetString(APIRankingController.AVATAR_NOTIFICATION_PLAYER_PREFS).Split('|')];
}
