/*
 * Holds the authored look of an album's row, with sprites that may be missing and price colours
 * that start white.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The look of one album's row.</summary>
[AuthoredRecord]
public sealed class OfferImageItem
{
    public int albumId;
    public string albumName = "";
    public Sprite? sptBg;
    public Sprite? sptIcon;
    public Sprite? sptButton;
    public Color colPrice = Color.White;
    public Color colOldPrice = Color.White;
}
