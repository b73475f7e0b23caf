using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The bubble over a player's card with what the player has just said.</summary>
public sealed class ChatInPlayerItem : Component
{
    private const float maxWidth = 233;
    private const float addMoreBoder = 17;

    /// <summary>Of the card that the bubble belongs to. A longer text is written smaller; the chat shows it in full.</summary>
    private const float maxHeight = 204;
    private static readonly Vector2 limmitImgSize = new(120, 45);

    public UiText lbContent = null!;
    public ChatIcons icons = null!;
    public Node bg = null!;

    public void InitChatShow(string content)
    {
        lbContent.Text = content;
        lbContent.Node.Active = !icons.Show(content);
        if (!lbContent.Node.Active)
        {
            bg.Rect!.Size = icons.Node.Rect!.Size + new Vector2(addMoreBoder);
            return;
        }

        var size = lbContent.PreferredSize;
        if (size.X > maxWidth) size = new(maxWidth, lbContent.MeasureWithin(maxWidth).Y);
        size.Y = Math.Min(size.Y + addMoreBoder, maxHeight);
        bg.Rect!.Size = Vector2.Max(limmitImgSize, size with { X = size.X + addMoreBoder });
    }
}
