/*
 * Deserializes one JSON file into the type that the caller names, reading it anew at each call.
 */
using System.Text.Json;

namespace Starlume.Services;

/// <summary>Reads a service's definitions from "content/Server".</summary>
internal static class Plans
{
    /// <summary>
    /// Comments and trailing commas are accepted, but a missing constructor parameter without a
    /// default, or a null where the type allows none, throws instead of slipping through.
    /// </summary>
    private static readonly JsonSerializerOptions Format = new()
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
    };

    public static T Read<T>(ServerOptions options, string file) =>
        JsonSerializer.Deserialize<T>(File.ReadAllText(Path.Combine(options.ContentFolder, "Server", file)), Format)!;
}
