/*
 * Collects the rows once when the panel is set up, then filters that list whenever the group or
 * the search changes. ShowRows does the filtering and has a GMRowView fill each visible row. Long
 * texts come back through Read, which swaps the list for the reader.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' panel: the rows of one group, or those of all groups that match the search.</summary>
public sealed class GMPanel : StateView
{
    /// <summary>
    /// Static, so the panel reopens on the group chosen last in this run.
    /// </summary>
    private static int _group;

    public UiDropDown groups = null!;
    public UiInput search = null!;
    public UiList list = null!;
    public Node reader = null!;
    public UiText readerText = null!;

    private List<GMRow> _rows = [];

    public override void OnSet(object? data)
    {
        var declared = GMRow.All();
        // Complete returns the declared screen rows together with the automatic ones, so they are
        // left out of the first part to avoid listing them twice.
        _rows = [.. declared.Where(row => row.Group != GMGroup.Screens), .. GMScreens.Complete(declared)];
        groups.Options = [.. Enum.GetNames<GMGroup>()];
        groups.SetWithoutNotify(_group);
        groups.Changed.Add(index =>
        {
            _group = index;
            // A search would take precedence over the group just picked.
            search.SetWithoutNotify("");
            ShowRows();
        });
        search.Changed.Add(ShowRows);
        ShowRows();
    }

    public void Read(string text)
    {
        readerText.Text = text.Trim();
        ShowReader(true);
    }

    [Bindable]
    public override void OnKeyBack()
    {
        if (reader.Active) ShowReader(false);
        else Close();
    }

    private void ShowReader(bool isShown)
    {
        reader.Active = isShown;
        list.Node.Active = !isShown;
    }

    private void ShowRows()
    {
        var words = search.Text.Trim();
        var shown = _rows.FindAll(
            row => words.Length > 0 ? row.Label.Contains(words, StringComparison.OrdinalIgnoreCase) : (int)row.Group == _group);
        ShowReader(false);
        list.Show(shown.Count, (rows, index) =>
        {
            var node = rows.NewRow("Row");
            node.Need<GMRowView>().Fill(shown[index], this);
            return node;
        });
    }
}
