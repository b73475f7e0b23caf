using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The game's files: names are relative to the player's data folder unless said otherwise. A write replaces a file only
/// when it is whole.
/// </summary>
public static class FileUtilities
{
    private const string CopiesFolder = "GameCachedData/";

    public static string GetWritablePath(string relativeFilePath) => Files.DataFolder + Path.DirectorySeparatorChar + relativeFilePath;

    /// <summary>A web address without query and fragment, which may hold a token and so belong in no log or file name.</summary>
    public static string WithoutQuery(string url) =>
        !url.StartsWith("file://", StringComparison.Ordinal) && url.IndexOfAny(['?', '#']) is >= 0 and var end ? url[..end] : url;

    public static bool IsFileExist(string? filePath, bool isAbsolutePath = false) =>
        !string.IsNullOrEmpty(filePath) && File.Exists(Resolve(filePath, isAbsolutePath));

    /// <summary>The file's bytes, or null when there is none or it cannot be read.</summary>
    public static byte[]? LoadFile(string? filePath, bool isAbsolutePath = false)
    {
        if (!IsFileExist(filePath, isAbsolutePath)) return null;
        try
        {
            return File.ReadAllBytes(Resolve(filePath!, isAbsolutePath));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogV2.LogWarning(exception);
            return null;
        }
    }

    /// <summary>Writes the bytes; returns the full path, or null when that failed and the old file still stands.</summary>
    public static string? SaveFile(byte[] bytes, string? filePath, bool isAbsolutePath = false)
    {
        if (string.IsNullOrEmpty(filePath)) return null;
        try
        {
            var path = Resolve(filePath, isAbsolutePath);
            Files.Write(path, bytes);
            return path;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException
            or NotSupportedException)
        {
            LogV2.LogError($"Loi khi save file: {exception.Message}, filePath: {filePath}");
            return null;
        }
    }

    public static void DeleteFile(string? filePath, bool isAbsolutePath = false)
    {
        if (IsFileExist(filePath, isAbsolutePath)) Files.Delete(Resolve(filePath!, isAbsolutePath));
    }

    /// <summary>Puts the shipped copy of a file into the data folder, where the game ships one.</summary>
    public static void SaveFileFromResources(string fileName)
    {
        if (BuiltIn.Load<byte[]>(CopiesFolder + fileName) is { } bytes) SaveFile(bytes, fileName);
    }

    /// <summary>The text in the enciphered save format.</summary>
    public static string EncodeData(string rawText) => GameConsts.IsEncypt ? Encryption.Encrypt(rawText, GameConsts.SecretKey) : rawText;

    /// <summary>The deciphered text; one that was never enciphered comes back as it is.</summary>
    public static string DecodeData(string encodeText) =>
        GameConsts.IsEncypt ? Encryption.Decrypt(encodeText, GameConsts.SecretKey) : encodeText;

    public static void JsonSerialize<T>(T data, ref string json) => json = JsonMapper.General.Write(data);

    /// <summary>Reads a new object from the text; when that fails, <paramref name="data"/> keeps its value.</summary>
    public static JsonParseResult JsonDeserialize<T>(string json, ref T? data)
    {
        try
        {
            data = JsonMapper.General.Read<T>(json);
            return new JsonParseResult { Succeeded = true };
        }
        catch (Exception exception)
        {
            LogV2.LogError(exception.Message);
            LogV2.LogError("fail when try parse data, type: " + typeof(T).FullName);
            return new JsonParseResult();
        }
    }

    /// <summary>Saves an object as JSON, enciphered when there is a password.</summary>
    public static void SerializeObjectToFile<T>(T? data, string fileName, string password = "", bool isAbsoluteFilePath = false)
    {
        if (data == null) return;
        var text = JsonMapper.General.Write(data);
        if (password.Length > 0) text = Encryption.Encrypt(text, password);
        SaveFile(Encoding.UTF8.GetBytes(text), fileName, isAbsoluteFilePath);
    }

    public static T? DeserializeObjectFromFile<T>(string fileName, string password = "", bool isAbsolutePath = false) where T : class =>
        Read<T>(LoadFile(fileName, isAbsolutePath), fileName, password, JsonMapper.General);

    /// <summary>The same for records without maps.</summary>
    public static T? DeserializeObjectFromFileWithoutDictionary<T>(string fileName, string password = "",
        bool isAbsolutePath = false) where T : class =>
        Read<T>(LoadFile(fileName, isAbsolutePath), fileName, password, JsonMapper.Plain);

    /// <summary>The same from a copy that the game ships; without <paramref name="decode"/> that is plain text.</summary>
    public static T? DeserializeObjectFromResourceWithoutDictionary<T>(string fileName, string password = "",
        bool decode = true) where T : class =>
        BuiltIn.Has(CopiesFolder + fileName)
            ? Read<T>(BuiltIn.Load<byte[]>(CopiesFolder + fileName), fileName, decode ? password : "", JsonMapper.Plain)
            : null;

    private static string Resolve(string path, bool isAbsolute) => isAbsolute ? path : GetWritablePath(path);

    private static T? Read<T>(byte[]? bytes, string fileName, string password, JsonMapper mapper) where T : class
    {
        if (bytes == null)
        {
            LogV2.Log(fileName + " not exist, returning null");
            return null;
        }

        var text = Encoding.UTF8.GetString(bytes);
        if (password.Length > 0)
        {
            text = Encryption.Decrypt(text, password);
            if (text.Length == 0)
            {
                LogV2.LogWarning("Can't decrypt file " + fileName);
                return null;
            }
        }

        if (mapper.TryRead<T>(text, out var read, out var error)) return read;
        LogV2.LogError(error);
        LogV2.LogError("Failed to de-serialize object for file " + fileName);
        return null;
    }
}
