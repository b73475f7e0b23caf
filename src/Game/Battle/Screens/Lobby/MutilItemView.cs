using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A seat of the lobby: its player with record and rating, what the player says, and a menu with what can be done about it.
/// </summary>
public sealed class MutilItemView : PlayerCard
{
    private const string EmptySeatKey = "133";

    public UiText lbName = null!;
    public UiText rank = null!;
    public UiText lbWin = null!;
    public UiText lbLose = null!;
    public UiText lbElo = null!;
    public Node hostObj = null!;
    public Node iconMute = null!;

    /// <summary>The player, and what stands in an empty seat.</summary>
    public Node groupPlayer = null!;
    public Node loadingObj = null!;
    public UiButton menuButton = null!;
    public InfoDropBoxController dropBox = null!;

    /// <summary>Holds the bubble.</summary>
    public Node chatContent = null!;
    public ChatInPlayerItem itemChat = null!;
    public ClipPlayer chatAnm = null!;

    public ServerPlayerView? itemPlayer { get; private set; }

    public string? M_idPlayer => itemPlayer?.sid;

    /// <summary>The player reported this member since the card was last filled.</summary>
    public bool reported { get; set; }

    protected override bool TintsFrame => false;

    public override void OnEnable() => dropBox.ButtonCallBack();

    /// <param name="ownSid">Of the player who looks at the card.</param>
    /// <param name="seat">The host has seat 0.</param>
    public void RefeshUI(string ownSid, ServerPlayerView? member, bool isCustomMatch, int seat)
    {
        var isSame = member != null && M_idPlayer == member.sid;
        itemPlayer = member;
        Node.Active = true;
        groupPlayer.Active = member != null;
        loadingObj.Active = member == null;
        menuButton.Enabled = member != null && isCustomMatch;
        reported = false;
        chatContent.Active = false;
        // An open menu must not act on somebody else.
        if (!isSame) dropBox.ButtonCallBack();

        if (member == null)
        {
            lbName.SetKey(EmptySeatKey);
            return;
        }

        lbName.Key = null;
        lbName.Text = member.user_name;
        // Whoever is back from a game before the host has the first seat too.
        hostObj.Active = isCustomMatch && seat == 0 && member.sid == SocketIOManager.Instance!.Room?.owner;
        lbElo.Node.Active = !isCustomMatch && ConfigManager.Instance.configs.isShowElo;
        lbElo.Text = Localization.Get("501") + member.elo;
        lbWin.Text = $"{Localization.Get("428")}: {member.win}";
        lbLose.Text = $"{Localization.Get("429")}: {member.lose}";
        rank.Text = $"{member.battleRank}";
        ShowFace(ownSid, member);
        CheckShowMuteIcon();
        LogV2.Log("--multi item refresh");
    }

    public void CheckShowMuteIcon()
    {
        iconMute.Active = itemPlayer is { } player && MutedPlayers.Contains(player);
        dropBox.ChangeNameTextMute();
    }

    public void ShowChat(string text)
    {
        if (text.Length == 0) return;
        itemChat.InitChatShow(text);
        chatContent.Active = true;
        chatAnm.Play("say");
    }

    public void ShowMeInfo()
    {
        if (itemPlayer != null) SceneManager.Instance.OpenPopup(Scenes.ProfileOnlinePopup, itemPlayer);
    }
}
