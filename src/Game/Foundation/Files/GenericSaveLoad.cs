using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>Objects and texts saved in the data folder, enciphered under the game's file key.</summary>
public static class GenericSaveLoad
{
    public static void SaveObjectToFile<T>(T? data, string fileName)
    {
        if (data != null) SaveTextToFile(JsonMapper.General.Write(data), fileName);
    }

    /// <summary>The saved object; a new one when there is no file; null when the file is there but unreadable.</summary>
    public static T? LoadObjectFromFile<T>(string fileName) where T : class, new()
    {
        var bytes = FileUtilities.LoadFile(fileName);
        if (bytes is not { Length: > 0 })
        {
            var fresh = new T();
            LogV2.Log(fresh + " not exist, create default");
            return fresh;
        }

        T? read = null;
        if (FileUtilities.JsonDeserialize(FileUtilities.DecodeData(Encoding.UTF8.GetString(bytes)), ref read).Succeeded) return read;
        LogV2.LogError("Failed to de-serialize object for file " + fileName);
        return null;
    }

    public static T? LoadObjectFromString<T>(string json) where T : class
    {
        T? read = null;
        if (FileUtilities.JsonDeserialize(json, ref read).Succeeded) return read;
        LogV2.LogError("Failed to de-serialize object for file " + json);
        return null;
    }

    public static string GetStringFromObject<T>(T? data) => data == null ? "" : JsonMapper.General.Write(data);

    public static void SaveTextToFile(string? data, string fileName)
    {
        if (data != null) FileUtilities.SaveFile(Encoding.UTF8.GetBytes(FileUtilities.EncodeData(data)), fileName);
    }

    /// <summary>The text that <see cref="SaveTextToFile"/> wrote; empty when there is none.</summary>
    public static string GetStringFromFile(string fileName) =>
        FileUtilities.LoadFile(fileName) is { } bytes ? FileUtilities.DecodeData(Encoding.UTF8.GetString(bytes)) : "";

    /// <summary>The text that <see cref="SaveObjectToFile"/> wrote for a text; empty when there is none.</summary>
    public static string LoadTextFromFile(string fileName)
    {
        string? text = null;
        if (FileUtilities.IsFileExist(fileName)) FileUtilities.JsonDeserialize(GetStringFromFile(fileName), ref text);
        return text ?? "";
    }
}
