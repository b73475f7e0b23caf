using Starlume.Engine;

namespace Starlume;

/// <summary>A song with a button that picks it for a playlist.</summary>
public sealed class AddSongCardView : Component
{
    public SongCover cover = null!;
    public MoveTextBox songName = null!;
    public MoveTextBox artistName = null!;
    public UiStates stateButtonAdd = null!;

    public enum StateButtonAdd { CanAdd, Added, CannotAdd }

    /// <summary>Called with this row and the song's content id.</summary>
    public Action<AddSongCardView, string>? OnButtonAddClick { get; set; }

    public ConfigSongDataItem? Model
    {
        get;
        set
        {
            field = value;
            if (value == null) return;
            songName.text = value.songName;
            artistName.text = value.singerName;
            cover.Fill(value);
        }
    }

    public void SetStateButtonAdd(StateButtonAdd state) => stateButtonAdd.Set((int)state, animated: false);

    [Bindable]
    public void Button_OnClick()
    {
        if (Model != null) OnButtonAddClick?.Invoke(this, Model.qvnID);
    }
}
