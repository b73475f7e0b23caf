using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What every card of a battle's player shows: picture, frame, medal, flag and VIP mark. A kind of card derives from it and
/// includes the template "Battle/Face". A picture that comes late never lands on a card that shows somebody else by then.
/// </summary>
public class PlayerCard : Component
{
    /// <summary>Part of the ids of players without an account.</summary>
    public const string GuestMark = "UserId_";

    public Sprite defaultAvatarMe = null!;
    public Sprite defaultAvatarOther = null!;
    public Sprite defaultFrame = null!;
    public UiImage avatarSprite = null!;
    public UiImage frame = null!;
    public UiImage? medal;
    public Node? vipIcon;
    public UiImage? flagIcon;

    private Face? _shown;

    /// <summary>What the card was filled from: the same answers again need no new pictures.</summary>
    private sealed record Face(bool IsOwn, string Id, string Avatar, string Frame, string SubFrame, string Country, bool IsVip);

    /// <summary>The player's own card has a green frame, unless a season has brought a better one.</summary>
    protected virtual bool TintsFrame => true;

    public static bool IsGuest(ServerPlayerView player) => player.user_id.Contains(GuestMark, StringComparison.Ordinal);

    /// <param name="ownSid">Of the player who looks at the card.</param>
    public void ShowFace(string ownSid, ServerPlayerView player)
    {
        var isOwn = player.sid == ownSid;
        // The player's own card shows the profile's picture, which may have changed since the login.
        var avatar = isOwn ? PlayerDataService.Instance.GetPlayerData().avatarId : player.avatarType;
        var face = new Face(isOwn, player.user_id, avatar, player.avatarFrameType, player.avatarFrameSubType, player.country,
            player.is_vip);
        if (face == _shown) return;
        _shown = face;
        ShowPicture(face, IsGuest(player));
        ShowFrame(face);
        vipIcon.IfAlive()?.Active = face.IsVip;
        AddFlag(face.Country);
    }

    /// <summary>Shows the shipped flag of a country; none for a country without one.</summary>
    public void AddFlag(string? country)
    {
        if (!flagIcon.Alive()) return;
        var flag = ResourcesManager.Find(ResourcesManager.FLAG, country?.ToLowerInvariant());
        flagIcon.Node.Active = flag.Alive();
        flagIcon.Sprite = flag;
    }

    /// <summary>Shows a battle avatar by its id.</summary>
    public void DownloadAvatar(string avatarType) => Load(avatarSprite, APIRankingController.GetUrlAvatar(avatarType));

    /// <summary>Shows the picture of an account.</summary>
    public void DownloadFacebookAvatar(string userId)
    {
        if (userId.Length == 0) return;
        var asked = _shown;
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(userId), picture =>
        {
            if (_shown == asked && avatarSprite.Alive() && picture.Alive()) avatarSprite.Sprite = picture;
        });
    }

    /// <summary>Shows the frame of a place in a season.</summary>
    public void DownloadFrame(string frameType) => Load(frame, BattleAvatars.FrameUrl(frameType));

    /// <summary>Shows the medal that goes with such a frame.</summary>
    public void DownloadSubFrame(string frameType)
    {
        if (medal.Alive()) Load(medal, BattleAvatars.FrameUrl(frameType));
    }

    /// <summary>Puts another frame in place of the player's until the card shows somebody else.</summary>
    protected void ShowPlainFrame(Sprite sprite)
    {
        Reset(frame, sprite);
        frame.Color = Color.White;
    }

    private void ShowPicture(Face face, bool isGuest)
    {
        Reset(avatarSprite, face.IsOwn ? defaultAvatarMe : defaultAvatarOther);
        if (isGuest) return;
        if (face.IsOwn) avatarSprite.Sprite = PlayerDataService.Instance.CurrentAvatarSprite;
        else if (face.Avatar.Length == 0) DownloadFacebookAvatar(face.Id);
        else DownloadAvatar(face.Avatar);
    }

    private void ShowFrame(Face face)
    {
        Reset(frame, defaultFrame);
        var isPlain = face.Frame.Length == 0;
        frame.Color = isPlain && face.IsOwn && TintsFrame ? new Color(0, 1, 0) : Color.White;
        if (!isPlain) DownloadFrame(face.Frame);
        medal.IfAlive()?.Node.Active = face.SubFrame.Length > 0;
        if (face.SubFrame.Length > 0) DownloadSubFrame(face.SubFrame);
    }

    /// <summary>The picture that stands until, or unless, a better one has been loaded.</summary>
    private static void Reset(UiImage image, Sprite sprite)
    {
        PictureView.On(image).Cancel();
        image.Sprite = sprite;
    }

    private static void Load(UiImage image, string url)
    {
        var view = PictureView.On(image);
        view.defaultSprite = image.Sprite;
        view.Show(url);
    }
}
