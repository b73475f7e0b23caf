/*
 * Checks what JsonMapper accepts, refuses and writes in its flavours General, Plain and Members,
 * and how JsonTree merges objects. Record carries defaults that differ from zero, so a test can
 * tell a member that was left alone from one that was read. Collections does the same job for
 * nulls inside lists, arrays and maps. Expected texts are compared whole, so the order of members
 * counts as well.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Starlume.Engine.Tests;

public class JsonMapperTests
{
    public enum Kind { None, Slow, Fast }

    public class Base
    {
        /// <summary>
        /// Members of the base class are written before those of Record.
        /// </summary>
        public int first = 1;
    }

    public sealed class Record : Base, IJsonOnDeserialized
    {
        public string? text;
        public string label = "unnamed";
        public int number = 7;
        public long big;
        public float share = 0.5f;
        public bool on;
        public Kind kind = Kind.Slow;
        public List<int> list = [1, 2, 3];
        public Nested nested = new();
        public Dictionary<int, string>? map;
        [JsonIgnore] public int computed;
        /// <summary>
        /// Private, but read and written because of the attribute; Kept lets the tests see it.
        /// </summary>
        [JsonInclude] private int _kept = 4;

        /// <summary>
        /// Has no setter and is written only by the Members flavour.
        /// </summary>
        public int Twice => number * 2;
        public int Kept() => _kept;
        /// <summary>
        /// Runs after the members are read, so computed is 13 when number was 12.
        /// </summary>
        public void OnDeserialized() => computed = number + 1;
    }

    public sealed class Nested
    {
        public int a = 1;
        public int b = 2;
    }

    /// <summary>
    /// 9007199254740993 is 2^53 + 1, which a detour through double would round. In the last case
    /// nulls leave the defaults, and "Number" is ignored because names are matched by case.
    /// </summary>
    [Theory]
    [InlineData("""{"number":"12","big":9007199254740993,"share":"0.25","on":"True"}""", 12, 9007199254740993, 0.25f, true)]
    [InlineData("""{"number":12.0,"big":"-3","share":2,"on":1,"unknown":{"x":[1]}}""", 12, -3, 2f, true)]
    [InlineData("""{"number":null,"share":null,"Number":5}""", 7, 0, 0.5f, false)]
    public void Scalars_are_read_leniently_and_the_rest_keeps_its_default(string text, int number, long big, float share, bool on)
    {
        var record = JsonMapper.General.Read<Record>(text);
        Assert.Equal((number, big, share, on, number + 1), (record.number, record.big, record.share, record.on, record.computed));
        Assert.Equal([1, 2, 3], record.list);
    }

    /// <summary>
    /// A whole number may be written as 12.0, but 1.5 does not fit an int and 3000000000 exceeds
    /// its largest value, 2147483647. An empty place is contained in any text, so those cases check
    /// only the refusal.
    /// </summary>
    [Theory]
    [InlineData("""{"number":""}""", "$.number")]
    [InlineData("""{"number":1.5}""", "$.number")]
    [InlineData("""{"number":3000000000}""", "$.number")]
    [InlineData("""{"nested":{"b":"x"}}""", "$.nested.b")]
    [InlineData("""{"list":[1,"two"]}""", "$.list[1]")]
    [InlineData("""{"kind":"Faster"}""", "$.kind")]
    [InlineData("""{"number":1""", "")]
    [InlineData("null", "")]
    [InlineData("", "")]
    public void Json_that_does_not_fit_the_type_is_refused_with_its_location(string text, string place)
    {
        Assert.False(JsonMapper.General.TryRead(text, out Record? _, out var error));
        Assert.Contains(place, error);
    }

    [Fact]
    public void Lists_and_records_are_replaced_and_nulls_stop_at_members_that_cannot_be_null()
    {
        // The list becomes [9] instead of growing, and b, which is not given, has its default 2.
        // Null is taken by text, which is declared nullable, but not by label. Enum names, unlike
        // member names, match in any case.
        var record = JsonMapper.General.Read<Record>(
            """{"list":[9],"nested":{"a":5},"label":null,"text":null,"kind":"fast","map":{"3":"three"},"_kept":8,"first":2}""");
        Assert.Equal([9], record.list);
        Assert.Equal((5, 2), (record.nested.a, record.nested.b));
        Assert.Equal(("unnamed", null, Kind.Fast, "three", 8, 2),
            (record.label, record.text, record.kind, record.map![3], record.Kept(), record.first));
    }

    [Fact]
    public void A_text_member_takes_an_object_as_its_text() =>
        Assert.Equal("""{"a": [1]}""", JsonMapper.General.Read<Record>("""{"text":{"a": [1]}}""").text);

    [Fact]
    public void Each_flavour_writes_its_own_members()
    {
        var record = new Record { label = "Ünï <b>", map = new() { [1] = "x" } };
        // A format string: doubled braces stand for single ones, and the outer pair is added
        // below. The places are the null text, the map and the end. Plain writes a null text as ""
        // and leaves a null map out, so here it must also leave out the filled map with int keys.
        const string fields = "\"first\":1,\"text\":{0},\"label\":\"Ünï <b>\",\"number\":7,\"big\":0,\"share\":0.5,\"on\":false,\"kind\":1,"
            + "\"list\":[1,2,3],\"nested\":{{\"a\":1,\"b\":2}},{1}\"_kept\":4{2}";
        Assert.Equal("{" + string.Format(fields, "null", "\"map\":{\"1\":\"x\"},", "") + "}", JsonMapper.General.Write(record));
        Assert.Equal("{" + string.Format(fields, "\"\"", "", "") + "}", JsonMapper.Plain.Write(record));
        Assert.Equal("{" + string.Format(fields, "null", "\"map\":{\"1\":\"x\"},", ",\"Twice\":14") + "}",
            JsonMapper.Members.Write(record));
    }

    [Fact]
    public void Only_the_plain_flavour_refuses_a_list_at_the_top()
    {
        Assert.Equal([1, 2], JsonMapper.General.Read<List<int>>("[1,2]"));
        Assert.Throws<JsonException>(() => JsonMapper.Plain.Read<List<int>>("[1,2]"));
    }

    [Fact]
    public void Values_of_unknown_type_come_back_as_they_went()
    {
        // "z" before "a", and "b" before "a" inside, would show any sorting. Without a declared
        // type 1 becomes a long and 2.5 a double.
        const string text = """{"z":1,"a":2.5,"list":[true,null,"x"],"inner":{"b":1,"a":2}}""";
        var map = JsonMapper.General.Read<OrderedDictionary<string, object?>>(text);
        Assert.Equal((1L, 2.5), (map["z"], map["a"]));
        Assert.Equal(text, JsonMapper.General.Write(map));
    }

    [Fact]
    public void Trees_merge_deeply_in_order()
    {
        var tree = JsonTree.ParseObject("""{"b":{"x":1,"y":[1,2]},"a":1,"keep":"k","a":2}""");
        // Objects merge key by key, while the list [3] replaces [1,2]. A null does not overwrite
        // "keep", but the new key "z" is added with its null. Replaced keys hold their place and
        // new ones go to the end.
        tree.Merge(JsonTree.ParseObject("""{"new":{"n":1},"b":{"y":[3],"z":null},"keep":null,"a":{"deep":true}}"""));
        Assert.Equal("""{"b":{"x":1,"y":[3],"z":null},"a":{"deep":true},"keep":"k","new":{"n":1}}""",
            JsonMapper.General.Write<JsonNode>(tree));
    }

    /// <summary>
    /// The question mark on Nested makes the elements nullable; the one on texts applies to the
    /// list only.
    /// </summary>
    public sealed class Collections
    {
        public List<Nested> records = [];
        public List<Nested?> optional = [];
        public List<string>? texts;
        public Nested[] array = [];
        public Dictionary<string, List<Nested>> map = [];
    }

    [Fact]
    public void Nulls_stay_only_in_collections_that_are_declared_to_take_them()
    {
        var read = JsonMapper.General.Read<Collections>(
            """{"records":[null,{}],"optional":[null,{}],"texts":[null,"b"],"array":[{},null],"map":{"x":null,"y":[null,{}]}}""");
        // Null elements are dropped where the element type does not allow them, as is the whole
        // entry "x" of the map. Only optional keeps both of its elements.
        Assert.Equal((1, 2, 1, 1), (read.records.Count, read.optional.Count, read.array.Length, Assert.Single(read.map).Value.Count));
        // Strings are the exception: a null among them becomes an empty text, so the others keep
        // their index.
        Assert.Equal(["", "b"], read.texts);
        Assert.Single(JsonMapper.General.Read<List<Nested>>("[null,{}]"));
    }
}
