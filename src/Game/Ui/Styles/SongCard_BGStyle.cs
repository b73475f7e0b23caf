using Starlume.Engine;

namespace Starlume;

/// <summary>The named backgrounds of song cards that <see cref="BGStyleLoader"/> applies.</summary>
public sealed class SongCard_BGStyle : StyleAsset<SongCard_BGStyle>
{
    public List<BGStyleInfo> listStyle = [];

    /// <param name="id">A style's id, or the URL of a picture.</param>
    public void ApplyStyle(CornerGradient? gradient, UiImage image, string? id)
    {
        if (!gradient.Alive()) return;
        gradient.Enabled = false;
        var view = PictureView.On(image);
        view.Cancel();
        if (string.IsNullOrEmpty(id)) return;
        if (id.Contains("http", StringComparison.Ordinal))
        {
            ShowPicture(view, id, null);
        }
        else if (listStyle.Find(entry => entry.id == id) is { } style)
        {
            if (style.url.Length == 0)
            {
                gradient.Colors = style.connerColor;
                gradient.Enabled = true;
                // An image with a sprite would hide the gradient.
                image.Sprite = null;
            }
            else if (style.sprite.Alive())
            {
                image.Sprite = style.sprite;
                image.Color = Color.White;
            }
            else
            {
                ShowPicture(view, PictureRequest.InBundle(style.url), style);
            }
        }
    }

    private static void ShowPicture(PictureView view, string address, BGStyleInfo? style) => view.Show(address, () =>
    {
        if (view.IsDestroyed || view.Address != address || !view.Picture.Alive()) return;
        style?.sprite = view.Picture;
        view.img!.Enabled = true;
        view.img.Color = Color.White;
    });
}

/// <summary>A card background: four corner colours, or a sprite in a bundle.</summary>
[AuthoredRecord]
public sealed class BGStyleInfo
{
    public string id = "";
    public string url = "";
    public Color[] connerColor = [];

    /// <summary>Kept once it is loaded.</summary>
    [NotAuthored] public Sprite? sprite;
}
