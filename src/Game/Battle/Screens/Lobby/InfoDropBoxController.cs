/*
 * Opens a menu over a lobby card and acts on whichever player that card holds at the time, since
 * Player is read anew from itemView on each use. ShowInfoDropBox has SetMaster choose the buttons
 * that fit, and the button methods do their work and then hide the panel through ButtonCallBack.
 * While the panel is open, OnFrame closes it on a touch that begins outside.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The menu on a player's card in the lobby: information, mute, report, and for the host to send the player away.</summary>
public sealed class InfoDropBoxController : ClientHandler
{
    private const float OpenSeconds = 0.15f;

    /// <summary>The panel with the buttons.</summary>
    public Node tScale = null!;
    public Node btnKick = null!;
    public Node btnMute = null!;
    public UiText textMute = null!;
    public Node btnReport = null!;
    public MutilItemView itemView = null!;

    private ServerPlayerView? Player => itemView.itemPlayer;

    private bool IsMuted => Player is { } player && MutedPlayers.Contains(player);

    public override void OnFrame()
    {
        if (!tScale.Active) return;
        // A touch that hits nothing gives null, which is also "not true", so it closes the menu
        // like a touch on another node.
        foreach (var touch in Touches.All)
            if (touch.Phase == TouchPhase.Began && Pointer.HitTest(touch.Position)?.IsWithin(tScale) != true) ButtonCallBack();
    }

    [Bindable]
    public void ShowInfoDropBox()
    {
        if (Player == null) return;
        SetMaster(IsOwner());
        tScale.Active = true;
        // The panel starts at a fifth of its height and unfolds to full size within OpenSeconds.
        tScale.Scale = new(1, 0.2f);
        tScale.ScaleTo(1, OpenSeconds).RealTime();
        UiFocus.Scope = tScale;
    }

    public void SetMaster(bool isMaster)
    {
        var isSelf = Player?.sid == Sid;
        btnKick.Active = isMaster && !isSelf;
        btnMute.Active = !isSelf;
        btnReport.Active = !isSelf && !itemView.reported;
        ChangeNameTextMute();
    }

    [Bindable]
    public void Kick()
    {
        // The host is checked again at the click, because the button was shown by the answer from
        // when the menu opened.
        if (IsOwner() && Player is { } player) KickOut(player.sid);
        ButtonCallBack();
    }

    [Bindable]
    public void Info()
    {
        itemView.ShowMeInfo();
        ButtonCallBack();
    }

    [Bindable]
    public void ClickMuteUnMuteBtn()
    {
        if (IsMuted) UnMute();
        else Mute();
        ButtonCallBack();
    }

    public void Mute()
    {
        if (Player is { } player) MutedPlayers.Add(player);
        itemView.CheckShowMuteIcon();
    }

    public void UnMute()
    {
        if (Player is { } player) MutedPlayers.Remove(player);
        itemView.CheckShowMuteIcon();
    }

    /// <summary>Tells the server of the player, and mutes the player here.</summary>
    [Bindable]
    public void Report()
    {
        if (Player is not { } player) return;
        // The id of a player without an account lasts only for one login.
        var id = player.user_id.StartsWith(PlayerCard.GuestMark, StringComparison.Ordinal) ? player.device_id : player.user_id;
        ReportUser(id, Room?.unique_id ?? "", player.sid);
        Mute();
        // The mark stays on the card, so SetMaster keeps the report button hidden when the menu
        // opens there again.
        itemView.reported = true;
        btnReport.Active = false;
        ButtonCallBack();
        ShowPopupNotifyWhenReport();
    }

    public static void ShowPopupNotifyWhenReport() => SceneManager.Instance.ShowMessage(Localization.Get("1083"), "1082");

    public void ChangeNameTextMute() => textMute.SetKey(IsMuted ? "battle.unmute" : "battle.mute");

    /// <summary>Closes the menu.</summary>
    [Bindable]
    public void ButtonCallBack()
    {
        // A close during the unfolding must stop the tween; the next opening sets the scale
        // afresh, so a half-open size does no harm.
        Tween.Kill(tScale);
        tScale.Active = false;
    }
}
