/*
 * Keeps a board card in step with a player's record. Refresh lets UpdateStatus switch between the
 * out mark and the medal with the rank, then repaints score and rank through the two
 * RenderSpriteNumber fields. The picture is chosen only when the sid differs from the last
 * record's: a default sprite at once, which a download may replace later. PlayerInGameController
 * calls Refresh every frame for a watched player, so m_player and cacheStatus hold back the steps
 * that need not repeat.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A player's card that stands on the board itself, drawn with sprites.</summary>
public sealed class PlayerItemViewInGame : Component
{
    /// <summary>The side of a picture on the card, for textures of any size.</summary>
    private const float PictureSide = 113.1f;

    private const float DefaultScale = 1.3f;

    public Node die = null!;
    public Sprite defaultAvatarMe = null!;
    public Sprite defaultAvatarOther = null!;
    public SpriteRenderer? avatarSpriter;
    public Node tfAvatar = null!;
    public SpriteRenderer frameSprite = null!;
    public Node frameTrans = null!;
    public SpriteRenderer medalSprite = null!;
    public Node medalTrans = null!;
    public RenderSpriteNumber scoreNum = null!;
    public RenderSpriteNumber rankNum = null!;
    public Node rankObj = null!;

    private int cacheStatus = int.MinValue;
    private ServerPlayerView? m_player;

    /// <summary>The scale that fits the present picture.</summary>
    public Vector2 sizeAvatar { get; private set; } = new(DefaultScale);

    public ServerPlayerView? M_player => m_player;

    public void Refresh(string ownSid, ServerPlayerView? player)
    {
        if (player == null) return;
        UpdateStatus(player);
        var isNew = m_player?.sid != player.sid;
        m_player = player;
        if (isNew) ShowPicture(player, player.sid == ownSid);
        scoreNum.RenderNumber(player.score);
        rankNum.RenderNumber(player.rank);
    }

    public void UpdateStatus(ServerPlayerView player)
    {
        // Refresh calls this before it stores the record, so m_player is still null for the first
        // player and the first status is drawn whatever its value.
        if (m_player != null && player.status == cacheStatus) return;
        cacheStatus = player.status;
        die.Active = player.IsOut();
        medalTrans.Active = rankNum.Node.Active = !die.Active;
    }

    public void SetAvatar(Sprite? sprite, bool resize)
    {
        if (!avatarSpriter.Alive()) return;
        // Each axis is scaled by itself, so a picture that is not square is stretched into one:
        // 200 by 100 pixels gives about 0.57 by 1.13.
        sizeAvatar = resize && sprite.Alive() ? new Vector2(PictureSide / sprite.Texture.Width, PictureSide / sprite.Texture.Height)
            : new Vector2(DefaultScale);
        tfAvatar.Scale = sizeAvatar;
        avatarSpriter.Sprite = sprite;
    }

    /// <summary>For testers: fits the present picture anew.</summary>
    public void TestAvatar()
    {
        LogV2.LogError("change size");
        SetAvatar(avatarSpriter.IfAlive()?.Sprite, resize: true);
    }

    private void ShowPicture(ServerPlayerView player, bool isOwn)
    {
        SetAvatar(isOwn ? defaultAvatarMe : defaultAvatarOther, resize: false);
        if (PlayerCard.IsGuest(player) || player.user_id.Length == 0) return;
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(player.user_id), picture =>
        {
            // The download can end after the card is gone or has passed to another player;
            // comparing the sid drops such a late picture.
            if (this.Alive() && m_player?.sid == player.sid && picture.Alive()) SetAvatar(picture, resize: true);
        });
    }
}
