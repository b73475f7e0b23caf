/*
 * Setting id restyles the card's background at once through SongCard_BGStyle, while setting
 * idCorner requests the corner picture through a PictureView. The corner stays hidden until its
 * picture has arrived. Enabling the component requests the corner again but does not reapply the
 * background.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Gives a song card its background from <see cref="SongCard_BGStyle"/>, and a small corner picture from a URL.</summary>
public sealed class BGStyleLoader : Component
{
    /// <summary>The height of the corner picture.</summary>
    public const float sizeYCorner = 27;

    private string _id = "";
    private string _idCorner = "";

    public CornerGradient? uiGradient;
    public UiImage img = null!;
    public UiImage? imgCorner;

    public string id
    {
        get => _id;
        set
        {
            _id = value;
            Refresh();
        }
    }

    public string idCorner
    {
        get => _idCorner;
        set
        {
            _idCorner = value;
            RefreshCornerImg();
        }
    }

    public override void OnEnable() => RefreshCornerImg();
    public override void OnDisable() => imgCorner.IfAlive()?.Node.Active = false;

    /// <summary>
    /// Without a live uiGradient, ApplyStyle returns before it touches img.
    /// </summary>
    public void Refresh() => SongCard_BGStyle.Api?.ApplyStyle(uiGradient, img, _id);

    public void RefreshCornerImg()
    {
        if (imgCorner.IfAlive() is not { } corner) return;
        corner.Node.Active = false;
        var view = PictureView.On(corner);
        view.Show(_idCorner, () =>
        {
            // The callback can run after the image or its picture is gone.
            if (!corner.Alive() || view.Picture.IfAlive() is not { } picture) return;
            corner.SetNativeSize();
            // Scales the native size to the fixed height: a picture 54 high gets 0.5.
            corner.Node.Scale = new Vector2(sizeYCorner / picture.Size.Y);
            corner.Color = Color.White;
            corner.Node.Active = true;
        });
    }
}
