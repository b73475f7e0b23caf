/*
 * Checks the helpers beneath the widgets: the event bus, searches in sequences, member paths,
 * picture loading and authored lists. The loading tests first call Serve, which replaces the web
 * transport by one that draws pictures and notes each request in _requests; Load then runs the
 * host until an answer is there. The test runner makes a new instance for each test, so the
 * request list starts empty every time.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

public sealed class SupportTests : ToolkitTest
{
    private readonly List<string> _requests = [];

    [Fact]
    public void Events_keep_order_and_argument_count_and_survive_misuse()
    {
        var calls = "";
        Action<int> first = value => calls += $"a{value} ";
        EventBus.AddListener("event", first);
        EventBus.AddListener<int>("event", value =>
        {
            calls += $"b{value} ";
            // The dispatch of 9 from inside a listener is refused and logged, so neither "b9" nor
            // "a9" shows up in the trace.
            if (value == 1) EventBus.Dispatch("event", 9);
            // The exception ends this dispatch before the next listener, which is why "a2" is
            // missing. The bus must still work for the value 3.
            if (value == 2) throw new InvalidOperationException("listener failed");
        });
        // Adding the same listener again leaves one registration, now at the end: b comes before a
        // in the trace, and a runs once.
        EventBus.AddListener("event", first);
        // The event already takes one argument, so this listener is turned away with a log entry,
        // as is the dispatch without an argument below.
        EventBus.AddListener("event", () => calls += "never");
        EventBus.Dispatch("event");
        for (var value = 1; value <= 3; value++) EventBus.Dispatch("event", value);

        Assert.Equal("b1 a1 b2 b3 a3 ", calls);
        AssertLogged("expect 1, got 0");
        AssertLogged("expecting 1, got 0! <event>");
        AssertLogged("nested event dispatching");
        AssertLogged("listener failed");
    }

    [Fact]
    public void The_first_of_equals_wins_and_an_empty_sequence_has_no_best()
    {
        Assert.Equal(1, new[] { 3, 7, 7, 1 }.ArgMax());
        Assert.Equal(-1, Array.Empty<int>().ArgMax());
        Assert.Equal("b", new[] { "aa", "b", "c" }.FindMin(text => text.Length));
        // FindMax has nothing to return for an empty sequence and throws; the OrDefault variant
        // gives null instead.
        Assert.Throws<ArgumentNullException>(() => Array.Empty<string>().FindMax(text => text.Length));
        Assert.Null(Array.Empty<string>().FindMaxOrDefault(text => text.Length));
    }

    [Fact]
    public void Paths_reach_list_elements_and_private_members_of_base_classes()
    {
        var holder = new { a = new Derived() };
        // "Array.data[2]" addresses an element of the list. The list goes from 1, 2, 3 to 1, 2,
        // 30, and Reverse then brings the 30 to index 0.
        holder.SetDeepValue("a._numbers.Array.data[2]", 30);
        holder.InvokeDeep("a._numbers.Reverse");
        Assert.Equal(30, holder.GetDeepValue("a._numbers.Array.data[0]"));
        Assert.Null(holder.GetDeepValue("a._numbers.Array.data[x]"));
        Assert.False(holder.IsMemberPathCorrect("a.missing"));
    }

    [Fact]
    public void One_address_is_downloaded_once_whatever_is_asked_of_it()
    {
        const string url = "http://pictures.example/4";
        Serve();
        var first = AssetsLoader.LoadAsync<Sprite>(url);
        var bytes = AssetsLoader.LoadAsync<byte[]>(url);
        var second = AssetsLoader.LoadAsync<Sprite>(url);
        // All three loads start before the host runs, so they overlap and have to share one
        // request although they want two result types.
        Host.Until(() => first.IsCompleted && second.IsCompleted && bytes.IsCompleted);
        Assert.Same(first.Result, second.Result);
        var file = AssetsLoader.GetLocalPath(Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(url))));
        Assert.Equal(File.ReadAllBytes(file), bytes.Result);

        var sprite = Load(url)!;
        // While the sprite lives, a load is complete at once. After Destroy it has to be made
        // anew, which the file on disk allows without a second request.
        Assert.True(AssetsLoader.LoadAsync<Sprite>(url).IsCompleted);
        sprite.Destroy();
        Load(url)!.Destroy();
        Assert.Single(_requests);

        Host.Expect("no picture");
        // Both sprites are destroyed by now, so the next load must read this file. It finds no
        // picture in it and downloads again: the second request, with the missing address as the
        // third.
        File.WriteAllText(file, "damaged");
        Assert.Equal(4, Load(url)!.Texture.Width);
        Assert.Null(Load("http://pictures.example/missing"));
        Assert.Equal(3, _requests.Count);
    }

    [Fact]
    public void A_late_or_failed_picture_does_not_replace_the_latest_one()
    {
        Serve();
        var image = Canvas.AddRect<UiImage>("Image");
        var known = Load("http://pictures.example/8");
        image.SetSourceUrl("http://pictures.example/4");
        image.SetSourceUrl("http://pictures.example/8");
        // Waits until the picture asked for first has arrived, late, after the image was already
        // set to the other address.
        Load("http://pictures.example/4");
        Assert.Same(known, image.Sprite);
        image.SetSourceUrl("http://pictures.example/missing");
        Load("http://pictures.example/missing");
        Assert.Same(known, image.Sprite);
    }

    [Theory]
    [InlineData("no address")]
    [InlineData("http://")]
    public void A_malformed_address_gives_nothing_and_does_not_stay_in_flight(string url)
    {
        Serve();
        Assert.Null(Load(url));
        // If the first failure left the address in flight, this second load would wait for it
        // without end.
        Assert.Null(Load(url));
    }

    [Fact]
    public void An_authored_list_is_untyped_by_index_only_and_refuses_other_types()
    {
        // The initializer uses the list's own typed Add, whereas Add through IList throws.
        System.Collections.IList texts = new StringSOList { "a", "b", "c" };
        Assert.Throws<InvalidCastException>(() => texts[1] = 5);
        Assert.Throws<NotImplementedException>(() => texts.Add("d"));
        // The refused assignment and the refused Add left the list as it was.
        Assert.Equal((3, "b"), (texts.Count, texts[1]));
    }

    /// <summary>
    /// Runs the host until the load has ended, so reading Result does not block. A failed load
    /// gives null.
    /// </summary>
    private Sprite? Load(string url)
    {
        var load = AssetsLoader.LoadAsync<Sprite>(url);
        Host.Until(() => load.IsCompleted);
        return load.Result;
    }

    /// <summary>The path of an address is the width of its picture.</summary>
    private void Serve()
    {
        Device.IsForcedOffline = false;
        // A last segment that is a number, such as "4", gives a PNG 4 wide and 4 high; any other
        // gives 404. The lock lets overlapping requests note their names.
        WebCall.Transport = (request, _) =>
        {
            var name = request.RequestUri!.Segments[^1];
            lock (_requests) _requests.Add(name);
            return Task.FromResult(int.TryParse(name, out var width)
                ? new HttpResponseMessage { Content = new ByteArrayContent(new Texture(width, 4).EncodePng()) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        };
    }

    private class Base
    {
        /// <summary>
        /// Reflection on Derived does not list a private field of its base class, so a path through
        /// it works only if the lookup climbs to Base.
        /// </summary>
        private readonly List<int> _numbers = [1, 2, 3];

        public int Count => _numbers.Count;
    }

    private sealed class Derived : Base;
}
