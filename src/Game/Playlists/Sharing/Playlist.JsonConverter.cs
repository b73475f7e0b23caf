using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume;

public partial class Playlist
{
    /// <summary>Writes and reads the form in which a playlist is shared: name, songs and pictures, and nothing about its owner.</summary>
    public sealed class JsonConverter : System.Text.Json.Serialization.JsonConverter<Playlist>
    {
        public static void WriteJson(Utf8JsonWriter writer, Playlist playlist)
        {
            writer.WriteStartObject();
            writer.WriteString("name", playlist.Name);
            writer.WriteStartArray("songIds");
            foreach (var id in playlist.SongIds) writer.WriteStringValue(id);
            writer.WriteEndArray();
            writer.WriteString("iconUrl", playlist.IconUrl);
            writer.WriteString("widecardUrl", playlist.WidecardUrl);
            writer.WriteEndObject();
        }

        /// <summary>Also reads the older form, which names its icon by the row of the icon table.</summary>
        /// <exception cref="JsonException">A required key is missing.</exception>
        public static Playlist? ReadJson(ref Utf8JsonReader reader)
        {
            if (JsonNode.Parse(ref reader)?.AsObject() is not { } form) return null;
            var name = (string?)form["name"];
            var ids = form["songIds"]?.AsArray() ?? throw Missing("songIds");
            List<string> songs = [.. ids.Select(id => (string?)id).OfType<string>().Distinct()];
            if (!form.ContainsKey("iconUrl")) return new("", name, (int?)form["iconIndex"] ?? throw Missing("iconIndex"), songs, "", false);
            if (!form.ContainsKey("widecardUrl")) throw Missing("widecardUrl");
            return new("", name, (string?)form["iconUrl"] ?? "", (string?)form["widecardUrl"] ?? "", songs, "", false);
        }

        public override bool CanConvert(Type typeToConvert) => typeToConvert == typeof(Playlist);

        public override void Write(Utf8JsonWriter writer, Playlist value, JsonSerializerOptions options) => WriteJson(writer, value);

        public override Playlist? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            ReadJson(ref reader);

        private static JsonException Missing(string key) => new($"The playlist has no '{key}'.");
    }
}
