/*
 * Draws one row of the list and reports its click. Setting `Model` redraws everything, and the
 * same null check decides both the look and which of the two callbacks a click reaches. The page
 * sets the model and the callbacks when it builds the row.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A row of <see cref="AddToPlaylistViewController"/>: a playlist, or without a model the row that creates one.</summary>
public sealed class AddPlaylistItemView : Component
{
    // From the top of the row's text area; the create row has no second line.
    private const float PlaylistTitleOffset = -5;
    private const float CreateTitleOffset = -22;

    public UiButton button = null!;
    public MoveTextBox title = null!;
    public UiText quantity = null!;
    public Node textLimitReached = null!;
    public PictureView image = null!;
    public Node imageAdd = null!;

    public Action<AddPlaylistItemView, string>? OnButtonAddClick { get; set; }
    public Action? OnButtonCreateClick { get; set; }

    public Playlist? Model
    {
        get;
        set
        {
            field = value;
            Draw(value);
        }
    }

    [Bindable]
    public void Button_OnClick()
    {
        if (Model is { } playlist) OnButtonAddClick?.Invoke(this, playlist.Id);
        else OnButtonCreateClick?.Invoke();
    }

    /// <summary>
    /// Drops the page's callbacks, so a row that is shown again needs them set anew.
    /// </summary>
    public override void OnDisable()
    {
        OnButtonAddClick = null;
        OnButtonCreateClick = null;
    }

    private void Draw(Playlist? playlist)
    {
        // Without a playlist the comparison is with null and gives false, so the create row is
        // never marked full or disabled.
        var isFull = playlist?.Count >= PlaylistManager.Instance.LimitSongsPerPlaylist;
        title.text = playlist?.Name ?? Localization.GetOr("1391", "Create playlist");
        title.Node.Rect!.AnchoredPosition = new(0, playlist ? PlaylistTitleOffset : CreateTitleOffset);
        imageAdd.Active = playlist == null;
        image.Node.Active = playlist;
        quantity.Node.Active = playlist;
        textLimitReached.Active = isFull;
        button.Interactable = !isFull;
        if (playlist == null) return;
        quantity.SetKey("discovery.song_count", playlist.Count);
        image.Show(PlaylistCover.AddressOf(playlist));
    }
}
