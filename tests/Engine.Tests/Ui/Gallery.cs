/*
 * Builds three scenes from the engine's widgets and, where a folder is given, draws them to PNG
 * files to be judged by eye. Each test fills a canvas, with Card, Toggle, Field and Row setting up
 * recurring pieces in the shared colours, and then calls Save. The widget and list scenes also
 * step the world, so that layout, focus and touches take effect, and assert a few results. The
 * first scene asserts nothing and without a folder only shows that it can be built.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

/// <summary>Scenes with the widgets in the game's colours, to be looked at. GALLERY names the folder for their pictures.</summary>
public sealed class Gallery : IDisposable
{
    private static readonly Color Ink = Color.Parse("#F5F3FF");
    private static readonly Color Mute = Color.Parse("#A79FCF");
    private static readonly Color Gold = Color.Parse("#FFC94A");
    /// <summary>
    /// Both hold two colours, used as gradients. Row also takes the second one for a glow, so
    /// neither may be shortened.
    /// </summary>
    private static readonly Color[] Pink = [Color.Parse("#FF5C9E"), Color.Parse("#A43BFF")];
    private static readonly Color[] Cyan = [Color.Parse("#28B7E8"), Color.Parse("#2F6BFF")];
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Images_texts_and_buttons()
    {
        var canvas = UiCanvas.Create("Home").Node;
        var night = canvas.AddRect<UiImage>("Night");
        night.Gradient = [Color.Parse("#0D0B26"), Color.Parse("#241458"), Color.Parse("#5B2A9D")];
        night.GradientAngle = -90;

        var title = canvas.AddRect<UiText>("Title").At(new(0, 1), new(28, -34), new(240, 56));
        (title.Text, title.Size, title.Weight, title.Align, title.Color) = ("Starlume", 42, FontWeight.ExtraBold, TextAlign.Left, Ink);
        (title.Glow, title.GlowColor) = (8, Ink.WithAlpha(0.5f));

        // These try a title too long for its 290 units, an umlaut, and Japanese, Cyrillic and
        // Vietnamese letters. Five are needed, as Row treats index 2 and index 4 apart.
        string[] songs = ["Ode to Joy", "Canon in D with a title that goes on and on", "Für Elise", "四季の歌 ★ Времена года",
            "Bài hát tiếng Việt"];
        for (var i = 0; i < songs.Length; i++) Row(canvas, songs[i], i);

        var ring = canvas.AddRect<UiImage>("Ring").At(new(0, 0), new(28, 130), new(120, 120));
        (ring.Radius, ring.Border, ring.BorderColor, ring.IsHollow) = (60, 12, Gold, true);
        (ring.Fill, ring.FillAmount) = (FillKind.Clockwise, 0.7f);

        var bar = canvas.AddRect<UiImage>("Bar").At(new(0, 0), new(170, 180), new(390, 14));
        (bar.Radius, bar.Color) = (7, Color.White.WithAlpha(0.15f));
        var shown = bar.Node.AddRect<UiImage>("Shown");
        (shown.Radius, shown.Gradient, shown.Fill, shown.FillAmount) = (7, Cyan, FillKind.FromLeft, 0.6f);

        var rich = canvas.AddRect<UiText>("Rich").At(new(0, 0), new(170, 200), new(390, 60));
        (rich.Size, rich.Weight, rich.Wraps, rich.Align) = (18, FontWeight.Medium, true, TextAlign.Left);
        // The value for {0} holds tags of its own, so the picture shows how markup in a filled-in
        // value comes out.
        rich.SetMarkup("Plain, <b>bold</b>, <color=#FFC94A>gold</color>, <s>struck</s>, <size=28>large</size>, and {0} wrote this",
            "<b>Ann</b>");

        var tile = canvas.AddRect<UiImage>("Tile").At(new(1, 0), new(-28, 40), new(160, 110));
        (tile.Sprite, tile.Kind) = (BuiltIn.Need<Sprite>("themes/stagenew/tile"), ImageKind.Sliced);
        var outline = canvas.AddRect<UiText>("Outline").At(new(0, 0), new(28, 40), new(330, 70));
        (outline.Text, outline.Size, outline.Outline, outline.OutlineColor, outline.Weight) =
            ("Outline", 48, 4, Pink[0], FontWeight.ExtraBold);
        (outline.Gradient, outline.OutlineColor) = ([Gold, Color.Parse("#FF8A3D")], Color.Parse("#5B2A9D"));
        Save("home");
    }

    [Fact]
    public void Widgets()
    {
        var canvas = UiCanvas.Create("Settings").Node;
        var night = canvas.AddRect<UiImage>("Night");
        (night.Sprite, night.Fit, night.IsBackdrop) = (BuiltIn.Need<Sprite>("backdrop"), ImageFit.Cover, true);
        // Fill gives each child the full width, which is why the children below ask for a width of
        // 0 and set only their height.
        var column = canvas.AddRect<UiColumn>("Column").Stretched(20, 20, 20, 20);
        (column.ChildWidth, column.Spacing) = (ChildSize.Fill, 12);

        var score = column.Node.AddRect<UiNumber>("Score").At(new(0.5f), default, new(0, 110));
        (score.Value, score.Size, score.Weight, score.Color) = (1284, 96, FontWeight.ExtraBold, Ink);
        (score.Glow, score.GlowColor) = (12, Ink.WithAlpha(0.4f));
        var streak = column.Node.AddRect<UiNumber>("Streak").At(new(0.5f), default, new(0, 40));
        (streak.Value, streak.Prefix, streak.Size, streak.Color) = (12, "PERFECT ×", 32, Gold);

        var toggles = Card(column, 80).Node.AddRect<UiRow>("Toggles").Stretched(20, 16, 20, 16);
        (toggles.Spacing, toggles.ChildWidth, toggles.ChildHeight) = (12, ChildSize.Fill, ChildSize.Fill);
        var group = toggles.Node.Add<UiToggleGroup>();
        foreach (var name in new[] { "Easy", "Normal", "Hard" }) Toggle(toggles.Node, name, group).IsOn = name == "Normal";

        // Insets of 30 leave 12 of the card's 72 units, so the radius of 6 gives track and bar
        // round ends.
        var slider = Card(column, 72).Node.AddRect<UiSlider>("Volume").Stretched(30, 30, 30, 30);
        var track = slider.Node.AddRect<UiImage>("Track");
        (track.Radius, track.Color) = (6, Color.White.WithAlpha(0.15f));
        var bar = slider.Node.AddRect<UiImage>("Bar");
        (bar.Radius, bar.Gradient) = (6, Cyan);
        var knob = slider.Node.AddRect<UiImage>("Knob").At(new(0.5f), default, new(32, 32));
        (knob.Radius, knob.Glow, knob.GlowColor) = (16, 8, Cyan[0].WithAlpha(0.8f));
        (slider.Bar, slider.Handle, slider.Value) = (bar.Node, knob.Node, 0.65f);

        // Left empty, so that its hint shows; the second field is filled with a text too long for
        // it.
        var name1 = Field(Card(column, 64), "Your name");
        var name2 = Field(Card(column, 64), "Your name");
        name2.Text = "Ann with a long name that scrolls along";
        var lines = Field(Card(column, 150), "Tell us more");
        (lines.Kind, lines.Label.Wraps, lines.Label.Place) = (InputKind.Lines, true, TextPlace.Top);
        lines.Text = "First line\nand a second one that is long enough to be wrapped at its end";

        var drop = Card(column, 64);
        var language = drop.Node.AddRect<UiText>("Language").Stretched(20, 0, 20, 0);
        language.Align = TextAlign.Left;
        // Hangs 70 units below the card's top, which clears the 64 unit card by 6. It is a child
        // of the card and not of the column, so it takes no place among the cards.
        var panel = drop.Node.AddRect<UiImage>("Panel").At(new(0.5f, 1), new(0, -70), new(548, 170));
        (panel.Color, panel.Radius) = (Color.Parse("#150E38"), 24);
        var options = panel.Node.Add<UiColumn>();
        (options.ChildWidth, options.Padding) = (ChildSize.Fill, 10);
        var option = panel.Node.AddRect<UiButton>("Option").At(new(0.5f), default, new(0, 50));
        option.Node.AddRect<UiText>("Label").Align = TextAlign.Left;
        var choice = drop.Node.Add<UiDropDown>();
        (choice.Panel, choice.Row, choice.Label, choice.Options) = (panel.Node, option.Node, language, ["English", "Deutsch", "日本語"]);

        _world.Step();
        lines.Focus();
        // Starts in the first line and passes the line break at index 10, so the picture shows a
        // selection over two lines.
        lines.Selection = (6, 20);
        choice.Open();
        _world.Step();
        Save("widgets");
        // The second picture shows other states: a choice made, the list closed and the long name
        // focused, in a wider shape.
        lines.Unfocus();
        choice.Index = 2;
        choice.Close();
        name2.Focus();
        _world.Step();
        Save("widgets2", 900, 1000);
        Assert.Equal("日本語", language.Text);
        Assert.False(name1.IsFocused);
    }

    [Fact]
    public void A_list_under_a_shade()
    {
        var canvas = UiCanvas.Create("List").Node;
        var night = canvas.AddRect<UiImage>("Night");
        (night.Gradient, night.GradientAngle, night.IsBackdrop) = ([Color.Parse("#0D0B26"), Color.Parse("#5B2A9D")], -90, true);
        var list = canvas.AddRect<UiList>("Songs").Stretched(0, 100, 0, 100);
        list.Spacing = 12;
        // Row returns nothing, so the card is made under a passing node and taken from there. It
        // must move to the canvas before that node is destroyed, or it would go with it.
        var song = canvas.AddRect("song");
        Row(song, "Song", 0);
        song.Children[0].SetParent(canvas);
        song.Destroy();
        list.Templates.Add(canvas.Find("Row")!);
        list.Show(50, (rows, index) =>
        {
            var row = rows.NewRow("Row");
            row.Find("Name")!.Need<UiText>().Text = $"Song {index}";
            return row;
        });
        list.Scroll.ScrollBy(new(0, -300));
        _world.Step();

        var shade = UiCanvas.Create("Tutorial", 10).Node.AddRect<UiShade>("Shade");
        // RowAt must find row 5 here, so it has to be on the screen. At 110 + 12 units a row it
        // starts 610 units down the list.
        shade.Target = list.RowAt(5)!.Find("Play");
        _world.Step();
        var target = shade.Target!.WorldPosition;
        // The touch is begun and not ended, so the picture is taken while the button is held.
        Touches.Begin(1, target);
        _world.Run(0.2);
        Save("list", 800, 1045);
        Assert.Equal(shade.Target, Pointer.HitTest(target));
        // The shade lets touches through at its target. A point 200 units to the left is still
        // inside the same row, yet there the shade is hit.
        Assert.Equal(shade.Node, Pointer.HitTest(target - new Vector2(200, 0)));
    }

    /// <summary>
    /// The width of 0 relies on a column whose ChildWidth is Fill; elsewhere the card would have no
    /// width.
    /// </summary>
    private static UiImage Card(UiColumn column, float height)
    {
        var card = column.Node.AddRect<UiImage>("Card").At(new(0.5f), default, new(0, height));
        (card.Color, card.Radius) = (Color.White.WithAlpha(0.08f), 24);
        return card;
    }

    private static UiToggle Toggle(Node parent, string name, UiToggleGroup group)
    {
        var toggle = parent.AddRect<UiToggle>(name);
        // Added before the label, so it lies behind the text. As Mark it is the part that shows
        // whether the toggle is on.
        var on = toggle.Node.AddRect<UiImage>("On");
        (on.Radius, on.Gradient) = (24, Pink);
        toggle.Node.AddRect<UiText>("Label").Text = name;
        (toggle.Mark, toggle.Group) = (on.Node, group);
        return toggle;
    }

    /// <summary>
    /// The field makes its own label, so only the hint is built here, beside the field, and handed
    /// over as Placeholder.
    /// </summary>
    private static UiInput Field(UiImage card, string hint)
    {
        var placeholder = card.Node.AddRect<UiText>("Hint").Stretched(20, 0, 20, 0);
        (placeholder.Text, placeholder.Color, placeholder.Align) = (hint, Mute, TextAlign.Left);
        var field = card.Node.AddRect<UiInput>("Field").Stretched(4, 8, 4, 8);
        field.Placeholder = placeholder.Node;
        return field;
    }

    private static void Row(Node canvas, string song, int index)
    {
        // Each row is 110 high and hangs 122 lower than the last, leaving gaps of 12: index 0 is
        // at -120 and index 4 at -608.
        var row = canvas.AddRect<UiImage>("Row").At(new(0.5f, 1), new(0, -120 - index * 122), new(548, 110));
        (row.Color, row.Radius) = (Color.White.WithAlpha(0.08f), 24);
        var cover = row.Node.AddRect<UiImage>("Cover").At(new(0, 0.5f), new(12, 0), new(88, 88));
        (cover.Gradient, cover.GradientAngle, cover.Radius) = (index % 2 == 0 ? Pink : Cyan, -45, 18);
        var star = cover.Node.AddRect<UiImage>("Star").Stretched(20, 20, 20, 20);
        star.Icon = "star";
        var name = row.Node.AddRect<UiText>("Name").At(new(0, 0.5f), new(118, 18), new(290, 36));
        (name.Text, name.Size, name.Align, name.Color) = (song, 28, TextAlign.Left, Ink);
        var artist = row.Node.AddRect<UiText>("Artist").At(new(0, 0.5f), new(118, -14), new(290, 24));
        (artist.Text, artist.Size, artist.Align, artist.Color, artist.Weight) =
            ("L. v. Beethoven", 18, TextAlign.Left, Mute, FontWeight.Medium);
        for (var i = 0; i < 3; i++)
        {
            var small = row.Node.AddRect<UiImage>("Small").At(new(0, 0.5f), new(118 + i * 24, -38), new(20, 20));
            (small.Icon, small.Color, small.Glow, small.GlowColor) = ("star", i < 2 ? Gold : Mute.WithAlpha(0.3f), i < 2 ? 5 : 0,
                Gold.WithAlpha(0.6f));
        }

        var play = row.Node.AddRect<UiImage>("Play").At(new(1, 0.5f), new(-20, 0), new(112, 48));
        (play.Gradient, play.Radius) = (index % 2 == 0 ? Pink : Cyan, 24);
        (play.Glow, play.GlowColor) = (10, play.Gradient[1].WithAlpha(0.5f));
        // The fifth song gets a disabled button, so the picture shows that look too.
        play.Node.Add<UiButton>().Interactable = index != 4;
        // Index 2 has a label too long for the 112 - 24 = 88 units at size 24, so it may shrink as
        // far as 14.
        var label = play.Node.AddRect<UiText>("Label").Stretched(12, 0, 12, 0);
        (label.Text, label.Size, label.MinSize) = (index == 2 ? "Play this one again" : "Play", 24, 14);
    }

    private static void Save(string name, int width = 588, int height = 1045)
    {
        if (Environment.GetEnvironmentVariable("GALLERY") is { } folder)
            Headless.SavePicture(Path.Combine(folder, name + ".png"), width, height);
    }
}
