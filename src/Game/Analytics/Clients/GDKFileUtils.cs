/*
 * Reads and writes text files in one folder and, on top of that, stores an object's fields as
 * JSON. The public file operations pass through the generic Use, which resolves the name, runs the
 * work and turns file errors into a warning and a default result. The JSON methods go through Load
 * and Save, so they inherit that handling.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Small text files in the folder "ZelGDK" of the player's data. A failure is logged as a warning and never thrown.</summary>
public static class GDKFileUtils
{
    /// <summary>The first write creates it.</summary>
    public static string basePath => Path.Combine(Files.DataFolder, "ZelGDK");

    public static string GetPath(string fileName) => Path.Combine(basePath, fileName);

    public static bool Exist(string fileName) => Use(fileName, path => File.Exists(path));
    /// <summary>
    /// A missing file, an unreadable one and a rejected name all give "", so a caller cannot tell
    /// them apart.
    /// </summary>
    public static string Load(string fileName) => Use(fileName, path => File.Exists(path) ? File.ReadAllText(path) : "") ?? "";
    public static void Delete(string fileName) => Use(fileName, Files.Delete);
    public static void Save(string fileName, string content) => Write(fileName, content, Files.Write);
    public static void SaveAppend(string fileName, string text) => Write(fileName, text, Append);

    /// <summary>
    /// Each line ends with a line break, the last one too, so the next append starts on a new line.
    /// </summary>
    public static void SaveAppend(string fileName, IEnumerable<string> lines) =>
        SaveAppend(fileName, string.Concat(lines.Select(line => line + "\n")));

    /// <summary>Overwrites the stored fields (public ones, and those marked [JsonInclude]) from the file named after the type.</summary>
    public static T LoadJsonFromFile<T>(T? instance) where T : class, new()
    {
        instance ??= new T();
        // The runtime type names the file, not T, so a derived object has a file of its own. Types
        // with the same short name in different namespaces share one.
        var name = instance.GetType().Name;
        var json = Load(name);
        if (json.Length == 0) return instance;
        try
        {
            var members = JsonTree.Parse(json) as JsonObject ?? throw new JsonException("The file holds no object.");
            // All values are read before the first is set, so that a failure leaves the instance unchanged.
            var values = StoredFields(instance)
                .Where(field => members[field.Name] != null)
                .ToDictionary(field => field, field => JsonMapper.General.Read(members[field.Name], field.FieldType));
            // A field that is absent from the file, or null in it, is not among the values and
            // keeps what the instance had.
            foreach (var (field, value) in values) field.SetValue(instance, value);
        }
        catch (JsonException exception)
        {
            LogV2.LogWarning($"LoadJsonFromFile error: {name}\n{exception.Message}");
        }

        return instance;
    }

    /// <summary>
    /// A null string is stored as "", so it comes back as an empty string and not as null.
    /// </summary>
    public static void SaveJsonToFile<T>(T instance) where T : class
    {
        var members = new JsonObject();
        foreach (var field in StoredFields(instance))
            members[field.Name] = JsonMapper.General.ToNode(field.GetValue(instance) ?? (field.FieldType == typeof(string) ? "" : null));
        Save(instance.GetType().Name, members.ToJsonString());
    }

    internal static void Append(string path, string text)
    {
        // The writer creates a missing file but not a missing folder.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var writer = new StreamWriter(path, append: true);
        writer.Write(text);
    }

    /// <summary>
    /// Properties are not stored, since their backing fields are private and unmarked. Private
    /// fields of a base class are not found either, even when marked.
    /// </summary>
    private static IEnumerable<FieldInfo> StoredFields(object instance) => instance.GetType()
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(field => field.IsPublic || field.IsDefined(typeof(JsonIncludeAttribute)));

    /// <summary>
    /// Blank text is only warned about; the write still takes place.
    /// </summary>
    private static void Write(string fileName, string text, Action<string, string> write) => Use(fileName, path =>
    {
        if (string.IsNullOrWhiteSpace(text)) LogV2.LogWarning($"Content for {fileName} is empty");
        write(path, text);
    });

    /// <summary>
    /// The returned value selects the generic Use below. Without it the lambda would match this
    /// overload, and the method would call itself without end.
    /// </summary>
    private static void Use(string fileName, Action<string> work) => Use(fileName, path =>
    {
        work(path);
        return true;
    });

    /// <summary>
    /// On failure the caller gets default: false for Exist, null for Load. Exceptions other than
    /// the two kinds caught here reach the caller.
    /// </summary>
    private static T? Use<T>(string fileName, Func<string, T> work)
    {
        if (Files.Inside(basePath, fileName) is not { } path)
        {
            LogV2.LogWarning(
                string.IsNullOrWhiteSpace(fileName) ? "File name must be not null or empty" : $"'{fileName}' leaves the folder");
            return default;
        }

        try
        {
            return work(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogV2.LogWarning($"{path}\n{exception.Message}");
            return default;
        }
    }
}

/// <summary>Lets an object load itself from, and save itself to, the JSON file named after its type.</summary>
public static class JsonFileExtension
{
    /// <summary>
    /// Can be called on a null variable, which then yields a new object; use the returned value, as
    /// the variable itself stays null.
    /// </summary>
    public static T LoadJsonFromFile<T>(this T? instance) where T : class, new() => GDKFileUtils.LoadJsonFromFile(instance);
    public static void SaveJsonToFile<T>(this T instance) where T : class => GDKFileUtils.SaveJsonToFile(instance);
}
