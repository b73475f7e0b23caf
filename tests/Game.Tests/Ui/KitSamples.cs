/*
 * Shows the design kit's templates in use, from two pieces of markup: a page full of controls and
 * a popup with a list. Show parses the markup, builds it over a shade on a canvas of its own, and
 * lets the game settle. The samples then type, tap or fill the list to reach the state they are
 * named after. KitTests opens the drop-down sample by name and goes on from its final state.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Ui;

/// <summary>The templates of the design kit, as a screen would use them.</summary>
internal sealed class KitSamples : ISamples
{
    /// <summary>
    /// A Change names its target as the id of an included template, a dot and a part of it, so
    /// "volume.end" fills the end of the row with id "volume". Ids must therefore match their
    /// Change lines. Tabs and options are split at semicolons: the drop-down has three options,
    /// with indexes 0 to 2.
    /// </summary>
    private const string Controls = """
        <Node template="Ui/Page" id="page" Title="settings.title">
          <Change of="page.back" active="true" />
          <Change of="page.actions"><Include template="Ui/Badge" Key="NEW" /><Include template="Ui/IconButton" Icon="search" /></Change>
          <Change of="page.body">
            <UiColumn Style="Stack" Padding="20 0 20 0" />
            <Include template="Ui/Tabs" Keys="shop.tiles;shop.themes;ui.diamonds" />
            <Include template="Ui/TextField" Hint="list.search" Icon="search" />
            <Include template="Ui/TextArea" height="104" Hint="59" />
            <Include template="Ui/Row" id="volume" Icon="music" Key="settings.music">
              <Change of="volume.end"><Include template="Ui/Slider" Value="0.6" /></Change>
            </Include>
            <Include template="Ui/Row" id="level" Key="957">
              <Change of="level.end"><Include template="Ui/DropDown" Options="1 ×;1.5 ×;2 ×" /></Change>
            </Include>
            <Include template="Ui/Row" id="friend" Key="569" Detail="163">
              <Change of="friend.start" active="true">
                <Include template="Ui/Avatar" id="face" Sprite="avatar/avatar_2"><Change of="face.online" active="true" /></Include>
              </Change>
              <Change of="friend.end"><Include template="Ui/CardButton" Key="415" /></Change>
            </Include>
            <Include template="Ui/LinkRow" id="link" Icon="gift" Key="daily.title">
              <Change of="link.value"><UiText Key="ui.free" /></Change>
            </Include>
            <Include template="Ui/ProgressBar" Value="0.4" />
            <Node>
              <UiRow Style="Even" />
              <Include template="Ui/SecondButton" Icon="video" Key="ui.free" />
              <Include template="Ui/RewardButton" Emblem="emblems/gift" Key="result.claim" />
            </Node>
            <Node height="220"><Include template="Ui/EmptyState" /></Node>
          </Change>
        </Node>
        """;

    /// <summary>
    /// The list takes its row template from the node with id "row" through "#row". The empty and
    /// busy states lie inside the list's node and start inactive, so that Show can switch one of
    /// them on.
    /// </summary>
    private const string Popup = """
        <Node template="Ui/Popup" id="popup" Title="list.all" Emblem="emblems/trophy">
          <Change of="popup.close" active="true" />
          <Change of="popup.body">
            <Include template="Ui/TextField" id="search" Hint="list.search" Icon="search" />
            <Node id="list" height="360">
              <UiList Templates="#row" Spacing="12" />
              <Include template="Ui/Row" id="row" top="0" Icon="user" />
              <Include template="Ui/EmptyState" id="empty" Icon="users" active="false" />
              <Include template="Ui/Busy" id="busy" active="false" />
            </Node>
            <Node>
              <UiRow Style="Even" />
              <Include template="Ui/QuietButton" Key="ui.cancel" />
              <Include template="Ui/MainButton" Key="ui.ok" />
            </Node>
          </Change>
        </Node>
        """;

    public Sample[] All =>
    [
        new("Kit/controls", game => Show(game, Controls)),
        new("Kit/drop-down", game =>
        {
            // The drop-down is tapped last because the sample has to end with it open; KitTests
            // picks an option from it straight away.
            Show(game, Controls);
            game.Type("TextArea", "Ode to Joy, Canon in D, Greensleeves and the Turkish March");
            game.Tap("DropDown");
        }),
        new("Kit/list", game =>
        {
            // The list gets a count and a callback that makes the row for an index, so 500 entries
            // need no data behind them.
            Show(game, Popup).GetInChildren<UiList>()!.Show(500, (list, index) =>
            {
                var row = list.NewRow("Row");
                // The index counts from 0 and the label from 1, so the first row reads level 1.
                // The text may still be inactive in a new row, hence the wider search.
                row.GetInChildren<UiText>(includeInactive: true)!.SetKey("ui.level_number", index + 1);
                return row;
            });
            game.Type("search", "Ada");
        }),
        new("Kit/empty", game => Show(game, Popup, "EmptyState")),
        new("Kit/busy", game => Show(game, Popup, "Busy")),
    ];

    /// <summary>
    /// Passing a name in shown works only for markup with a UiList, as the node is looked up
    /// beneath it; a name that is not there fails the sample.
    /// </summary>
    private static Node Show(GameDriver game, string xml, string? shown = null)
    {
        var canvas = UiCanvas.Create("Kit", depth: 60).Node;
        // The shade is added before the template is built, which makes it the canvas's first
        // child, ahead of the content.
        canvas.AddRect<UiImage>("Shade").Styled("Shade");
        var root = Template.Parse("Kit", xml).Build(canvas);
        if (shown != null) root.GetInChildren<UiList>()!.Node.Find(shown)!.Active = true;
        // Settling comes after the state has been switched on, so that the layout takes it into
        // account.
        game.Settle();
        return root;
    }
}
