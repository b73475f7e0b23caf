using System.Security.Cryptography;
using System.Text;

namespace Starlume;

/// <summary>Names of the song's files in the writable folder.</summary>
public partial class ConfigSongDataItem
{
    /// <summary>The chart to download: the musicalized one while that play style is on.</summary>
    internal string ChartUrl =>
        ConfigManager.Instance.configsFrb.MusicalizationConfig is { generalEnabled: true } && !string.IsNullOrWhiteSpace(musicaliztionMidi)
            ? musicaliztionMidi
            : urlNoteData;

    // The name of a player's own file may be too long for a prefix, or hold anything.
    public string GetAudioFileName() =>
        typeData == ItemSongType.LOCAL_SONG ? IdToString + "_own.mp3" : LocalName(urlAudioFile.Replace("%", ""), versionAudioFile);

    public string GetNoteDataName() => LocalName(ChartUrl, versionNoteData);

    /// <summary>For another chart of the song.</summary>
    internal string NoteDataNameOf(string url) => LocalName(url, versionNoteData);

    public string GetAudioPreviewFileName() => LocalName(urlPreview, 0f);

    public string GetLocalAudioFilePath() => FileUtilities.GetWritablePath(GetAudioFileName());

    public string GetLocalNoteDataPath() => FileUtilities.GetWritablePath(GetNoteDataName());

    public string GetLocalAudioPreviewFilePath() =>
        string.IsNullOrWhiteSpace(urlPreview) ? GetLocalAudioFilePath() : FileUtilities.GetWritablePath(GetAudioPreviewFileName());

    private string LocalName(string url, float version)
    {
        // Songs without a catalogue id would share the files of one address part.
        var song = id >= 1 || qvnID.Length == 0 ? IdToString
            : "0_" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(qvnID)), 0, 8);
        var name = song + "_" + LastPathPart(FileUtilities.WithoutQuery(url).Replace("\"", ""));
        if (version > 0f)
            name = (int)version + "_" + name;
        return name.Replace('+', '_').Replace("%", "");
    }

    /// <summary>URLs come from outside: what no file name may hold on some system is taken out, and a worse part is refused.</summary>
    private static string LastPathPart(string url)
    {
        var part = url[(url.LastIndexOfAny(['/', '\\']) + 1)..];
        if (part.Any(c => char.IsControl(c) || c is '<' or '>' or '|'))
        {
            LogV2.LogError("SongnameError = " + url);
            return "";
        }
        return part.Replace(":", "").Replace("*", "");
    }
}
