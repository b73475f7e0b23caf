/*
 * Map registers a catch-all GET route for each pair of prefix and root, all sharing one FileMap,
 * so the alias table is read once, when Map runs. Serve asks that map for a file: tables are read
 * whole and sent with a digest, other files are streamed with their length. When nothing is found,
 * an address ending in ".zip" is tried again as a table, which is packed in memory for that
 * request.
 */
using System.IO.Compression;
using System.Security.Cryptography;

namespace Starlume.Services;

/// <summary>
/// Serves tables, pictures, songs and bundles from the content folder. A ".zip" address gives the table of that name, zipped.
/// </summary>
internal static class FileService
{
    /// <summary>The second is the backup media address of the content service.</summary>
    private static readonly string[] Prefixes = ["/", "/starlume/production/media/"];
    private static readonly string[] Roots = ["content", "songs", "bundles"];
    private static readonly string[] TableExtensions = [".txt", ".csv", ".tsv"];

    private static readonly Dictionary<string, string> ContentTypes = new()
    {
        [".txt"] = "text/plain; charset=utf-8",
        [".tsv"] = "text/tab-separated-values; charset=utf-8",
        [".csv"] = "text/csv; charset=utf-8",
        [".json"] = "application/json",
        [".png"] = "image/png",
        [".jpg"] = "image/jpeg",
        [".webp"] = "image/webp",
        [".ogg"] = "audio/ogg",
        [".mp3"] = "audio/mpeg",
    };

    public static void Map(Server server)
    {
        var files = new FileMap(server.Options.ContentFolder);
        foreach (var prefix in Prefixes)
        {
            // Both "/songs/a.ogg" and "/starlume/production/media/songs/a.ogg" reach Serve as
            // "songs/a.ogg". The prefix must go with its last slash, because FileMap.Find refuses
            // an address with an empty part.
            foreach (var root in Roots)
                server.Routes.MapGet($"{prefix}{root}/{{**path}}",
                    context => Serve(context, files, context.Request.Path.Value![prefix.Length..]));
        }
    }

    private static Task Serve(HttpContext context, FileMap files, string address)
    {
        if (files.Find(address) is { } file)
        {
            // The type follows the file that was found, not the address, since an alias may lead
            // to another extension.
            context.Response.ContentType = ContentTypes.GetValueOrDefault(Path.GetExtension(file), "application/octet-stream");
            if (TableExtensions.Contains(Path.GetExtension(file))) return SendTable(context, file, context.Response.ContentType);
            context.Response.ContentLength = new FileInfo(file).Length;
            return context.Response.SendFileAsync(file, context.RequestAborted);
        }

        // For "a.zip" this tries "a.txt", "a.csv" and "a.tsv" in that order and stops at the first
        // that exists. A real "a.zip" has already been sent above.
        var table = address.EndsWith(".zip", StringComparison.Ordinal)
            ? TableExtensions.Select(extension => files.Find(Path.ChangeExtension(address, extension))).FirstOrDefault(
                found => found != null)
            : null;
        return table == null ? context.Status(StatusCodes.Status404NotFound) : context.Bytes(Zip(table), "application/zip");
    }

    /// <summary>Half a table is still a table, so the client needs a digest (RFC 9530) to tell.</summary>
    private static async Task SendTable(HttpContext context, string file, string contentType)
    {
        // The digest is a header and so must be known before the body starts; hashing the same
        // array that is sent keeps the two in step.
        var bytes = await File.ReadAllBytesAsync(file, context.RequestAborted);
        context.Response.Headers["Content-Digest"] = $"sha-256=:{Convert.ToBase64String(SHA256.HashData(bytes))}:";
        await context.Bytes(bytes, contentType);
    }

    private static byte[] Zip(string file)
    {
        using var bytes = new MemoryStream();
        // The archive writes its directory only when it is disposed, so this block must end before
        // ToArray. It would close the stream too without leaveOpen.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
            archive.CreateEntryFromFile(file, Path.GetFileName(file));
        return bytes.ToArray();
    }
}
