using Starlume.Engine;

namespace Starlume;

/// <summary>The row of the one artist that a search has found.</summary>
public sealed class SearchArtistRow : Component
{
    public UiImage frame = null!;
    public PictureView picture = null!;
    public UiText label = null!;

    private Action? _onClick;

    public void Fill(DiscoveryEntry artist, Action onClick)
    {
        _onClick = onClick;
        DiscoveryTile.ShowPicture(artist, frame, picture, frame.Node.Rect!.Width);
        label.Text = artist.ShownName;
    }

    [Bindable]
    public void OnClick() => _onClick?.Invoke();
}
