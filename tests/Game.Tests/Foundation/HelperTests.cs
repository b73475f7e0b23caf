/*
 * Tests small helpers: text and address parsing, dates, colours, a caching repository, reflection,
 * an element fitted to a target, and notices about copied nodes. xUnit builds a new instance of
 * the class for each case, so each one starts with its own Headless world and Dispose ends it.
 * Where a returned default could also pass for a real answer, the test reads the world's log as
 * well. The private classes at the end serve the reflection and repository tests.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class HelperTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Joining with a space makes an empty piece visible: "a,,b" gives two spaces in a row. A comma
    /// at the end yields no last empty piece even with showEmpty, or "a," would come out as "a ".
    /// </summary>
    [Theory]
    [InlineData("a,,b", "a b", "a  b")]
    [InlineData(",a", "a", " a")]
    [InlineData("a,", "a", "a")]
    [InlineData("alone", "alone", "alone")]
    [InlineData("", "", "")]
    public void A_text_is_split_with_or_without_its_empty_pieces(string text, string filled, string all)
    {
        Assert.Equal(filled, string.Join(' ', text.SplitSingleChar(',', showEmpty: false)));
        Assert.Equal(all, string.Join(' ', text.SplitSingleChar(',', showEmpty: true)));
    }

    /// <summary>
    /// At least three stars appear, so "ab" grows to three characters and its length stays hidden.
    /// Longer texts lose more: of ten letters three are replaced, of twenty letters six.
    /// </summary>
    [Theory]
    [InlineData("ab", "***")]
    [InlineData("abc", "***")]
    [InlineData("abcd", "***d")]
    [InlineData("abcdefghij", "***defghij")]
    [InlineData("abcdefghijklmnopqrst", "******ghijklmnopqrst")]
    public void The_log_hides_the_beginning_of_an_identifier(string id, string shown) => Assert.Equal(shown, GameUtils.ToStringHide(id));

    /// <summary>
    /// The calendar date counts, not the hours between: two hours across midnight are a next day,
    /// 22 hours within one date are not. The last case swaps the arguments, so dates that merely
    /// differ are not enough.
    /// </summary>
    [Theory]
    [InlineData("2026-03-05 23:00", "2026-03-06 01:00", true)]
    [InlineData("2026-03-05 01:00", "2026-03-05 23:00", false)]
    [InlineData("2026-12-31 23:00", "2027-01-01 00:30", true)]
    [InlineData("2026-03-06 01:00", "2026-03-05 23:00", false)]
    public void The_next_day_begins_at_midnight(string earlier, string later, bool isNext) =>
        Assert.Equal(isNext, TimeHelper.IsNextDay(DateTime.Parse(earlier), DateTime.Parse(later)));

    [Fact]
    public void What_cannot_be_read_gives_the_default_and_a_line_in_the_log()
    {
        Assert.Equal(3, Helpers.GetParamValueInUrl("https://x.example/a.txt?v=3&w=12a", "v"));
        // The value has to be a number as a whole; "12a" gives -1 and not 12.
        Assert.Equal(-1, Helpers.GetParamValueInUrl("https://x.example/a.txt?v=3&w=12a", "w"));
        Assert.Equal(-1, Helpers.GetParamValueInUrl("no address", "v"));
        Assert.Equal(SongTypes.COIN, Helpers.StringToEnum("coin", SongTypes.COIN));
        // Index 1 is just past the end of a list of one, so the second argument comes back.
        Assert.Equal(7, new[] { 1 }.TryGetValue(1, 7));
        Assert.Equal(new DateTime(1970, 1, 1), TimeHelper.ConvertStringToDate("2026/13/1", '/'));
        Assert.Equal(new DateTime(2026, 3, 1), TimeHelper.ConvertStringToDate("2026/3/1", '/'));
        // The default passed above is COIN itself, so only this line proves that "coin" in small
        // letters was not matched.
        Assert.Contains(_world.Log, line => line.Contains("coin undefined"));
        Assert.Contains(_world.Log, line => line.Contains("index out of range index 1 list count: 1"));
    }

    [Fact]
    public void Names_are_made_from_addresses_and_titles()
    {
        // The extension goes, the query joins the name with "_" in place of "?" and "=", and the
        // second argument is appended.
        Assert.Equal("songs_v_3_12", Helpers.GetFileNameInUrl("https://x.example/a/songs.txt?v=3", "12"));
        Assert.Equal("https://x.example/a.gz", Helpers.ProcessURL("https://x.example/a.txt?type=gz", out var compression));
        Assert.Equal("gz", compression);
        // Quotes, comma and percent sign are dropped and the outer spaces trimmed, but the space
        // inside stays.
        Assert.Equal("a b", Helpers.ValidatePath(" \"a, b%\" "));
        // Unicode has no decomposition for "đ", so stripping accents after normalising would not
        // be enough to turn it into "d".
        Assert.Equal("Duong ve", "Đường về".Sanitize());
        // The pairs 01, 02 and 03 fill the bytes from the lowest upwards, which reverses their
        // order in the number; the odd seventh digit leaves the top byte 0.
        Assert.Equal(0x00030201, Helpers.ColorFromHex("0102030"));
    }

    [Fact]
    public void A_repository_falls_back_to_what_it_brought_before()
    {
        var source = new Source();
        var repository = new Repository<int, string>(source);
        // Nothing is cached yet, so the failure reaches the caller. The same failure further down
        // gives "two", because by then an earlier answer exists.
        Assert.Equal("error", Ask());
        source.Answer = "one";
        Assert.Equal("one", Ask());
        source.Answer = "two";
        // The source already says "two", but the cache answers until IsCacheDirty is set.
        Assert.Equal("one", Ask());
        repository.IsCacheDirty = true;
        Assert.Equal("two", Ask());
        source.Answer = null;
        repository.IsCacheDirty = true;
        Assert.Equal("two", Ask());

        string Ask()
        {
            var answer = "";
            // The answer is returned without a frame passing. That works because Fetch never
            // waits, so the routine has to run to its end inside StartRoutine. The key is 5 each
            // time, so all questions meet the same cache entry.
            Async.Api!.StartRoutine(repository.Get(5, value => answer = value, _ => answer = "error"));
            return answer;
        }
    }

    [Fact]
    public void Members_are_found_by_name_also_private_ones_of_a_base()
    {
        var thing = new Derived();
        // The field is private in Base while the object is a Derived. .NET does not list private
        // fields of a base type on the derived type, so the helper has to climb the hierarchy.
        Reflection.SetField(thing, "_hidden", 4);
        Assert.Equal(4, Reflection.GetField(thing, "_hidden"));
        // Say has two overloads, so the parameter types must be given to pick the one that takes a
        // string.
        Assert.Equal("text 1",
            Reflection.Invoke(thing, "Say", [typeof(string)], null,
                System.Reflection.BindingFlags.Public | System.Reflection.BindingFlags.Instance, "text 1"));
        Assert.Equal(false, Reflection.GetField(thing, ""));
        Assert.Null(Reflection.GetProperty(thing, "Missing"));
        Assert.Contains(_world.Log, line => line.Contains("does not contains a property with name <Missing>"));
    }

    [Theory]
    [InlineData(400, 200, 400)]
    [InlineData(200, 400, 200)]
    public void An_element_keeps_its_proportions_once_its_target_has_a_size(float width, float height, float fitted)
    {
        var canvas = UiCanvas.Create("Fit").Node;
        var (target, element) = (new Node("Target", canvas), new Node("Element", canvas));
        target.MakeRect().Size = Vector2.Zero;
        element.MakeRect().Size = new(10, 30);
        var group = element.Add<UiGroup>();
        element.Add(new FitWidthAspect { target = target, me = element, meGroup = group, nativeSizeTarget = new(100, 50) });
        // Checked before any frame runs: the element has to be invisible as soon as Add returns,
        // while its target has no size.
        Assert.Equal(0, group.Alpha);
        target.MakeRect().Size = new(width, height);
        _world.Run(0.2);
        // In both cases the width becomes that of the target and the height stays 30.
        Assert.Equal((new Vector2(fitted, 30), 1f), (element.MakeRect().Size, group.Alpha));
    }

    [Fact]
    public void Each_copy_is_told_at_the_end_of_the_frame()
    {
        var told = 0;
        // The notice waits for the end of a frame, so a live component that can run coroutines
        // must be set before the first copy.
        ExtendedGameObject.Behaviour = new Node("Host").Add<CoroutineRunner>();
        ExtendedGameObject.OnObjectInstantiated += () => told++;
        var source = new Node("Source");
        Assert.Equal("Source", ExtendedGameObject.Instantiate<Node>(source)!.Name);
        Assert.Null(ExtendedGameObject.Instantiate<UiText>(source));
        Assert.Equal(0, told);
        _world.Step();
        // Two notices for two calls, although the second returned null because the node has no
        // UiText.
        Assert.Equal(2, told);
    }

    private class Base
    {
        private int _hidden = 3;

        public override string ToString() => $"{_hidden}";
    }

    private sealed class Derived : Base
    {
        public string Say(string text) => text;
        public string Say(int number) => $"{number}";
    }

    private sealed class Source : Fetcher<int, string>
    {
        public string? Answer { get; set; }

        public override IEnumerator Fetch(int param, Action<string> onSuccess, Action<Exception> onError)
        {
            // A null Answer stands for a failed fetch. One of the two callbacks runs before the
            // iterator ends, and it never yields a wait.
            if (Answer == null) onError(new InvalidOperationException());
            else onSuccess(Answer);
            yield break;
        }
    }
}
