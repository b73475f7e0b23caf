/*
 * Pages through a list of messages in one popup. ViewLayer.Open hands the list to OnSet, which
 * shows the first page; the buttons then move through ShowPage, and Close clears the IsShowing
 * flag that keeps IngamePopupSystem.Show from opening a second popup.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The popup of the <see cref="IngamePopupSystem"/>: one message a page.</summary>
public sealed class CarouselViewController : StateView
{
    private const string PopupName = "ingamepopup";

    public LoadWebImage picture = null!;
    public UiText text = null!;
    public UiText button = null!;
    public Node pager = null!;
    public UiText page = null!;

    private List<IngamePopupEntry> _entries = [];
    private int _index;

    public static event Action? OnPopupShowAll;
    public static event Action? OnPopupCloseAll;

    public override void OnSet(object? data)
    {
        _entries = (List<IngamePopupEntry>)data!;
        pager.Active = _entries.Count > 1;
        ShowPage(0);
        // Set after ShowPage: if that throws, ViewLayer.Open discards the view without calling
        // Close, and a flag set earlier would stay on.
        IngamePopupSystem.IsShowing = true;
        OnPopupShowAll?.Invoke();
    }

    public override void OnAfterShow() => ScenePopupTracking.StoreCurrentPopup(PopupName);

    /// <summary>
    /// Adding the count avoids a negative index: on the first of 3 pages, 0 + 3 - 1 = 2, the last.
    /// </summary>
    [Bindable]
    public void OnPrevious() => ShowPage(_index + _entries.Count - 1);

    [Bindable]
    public void OnNext() => ShowPage(_index + 1);

    [Bindable]
    public void OnButton()
    {
        var action = _entries[_index].action;
        // Without an action the button turns the page, and closes only on the last one.
        if (action == null && _index + 1 < _entries.Count)
        {
            OnNext();
            return;
        }

        Close();
        if (action != null) ActionSystem.GenerateAction(action.ToJsonString(), ActionFrom.INGAME_POPUP)?.Run(null, null);
    }

    public override void Close()
    {
        // ViewLayer.CloseAll may close a view twice; base.Close clears the layer, so the event is
        // raised once.
        if (!IsOpen) return;
        base.Close();
        ScenePopupTracking.RemoveCurrentPopup(PopupName);
        IngamePopupSystem.IsShowing = false;
        OnPopupCloseAll?.Invoke();
    }

    private static void Fill(UiText label, string keyOrText)
    {
        if (Localization.Has(keyOrText)) label.SetKey(keyOrText);
        else label.Text = keyOrText;
    }

    private void ShowPage(int index)
    {
        // Wraps past the last page; IngamePopupSystem opens no empty list, which would divide by
        // zero here.
        _index = index % _entries.Count;
        var entry = _entries[_index];
        picture.ForceUpdateImgUrl(entry.picture);
        Fill(text, entry.text);
        Fill(button, entry.button.Length > 0 ? entry.button : "ui.ok");
        page.Text = $"{_index + 1} / {_entries.Count}";
    }
}
