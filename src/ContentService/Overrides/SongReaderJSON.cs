using Starlume.Engine;

namespace Music.QVN;

/// <summary>Song parameters as a JSON document.</summary>
public sealed class SongParamConfig
{
    public ParamConfig[]? configs;
}

/// <summary>The parameters of one song.</summary>
public sealed class ParamConfig
{
    public string id = "";
    public SongParam[]? song_params;
}

/// <summary>Reads song parameters from the JSON of a <see cref="SongParamConfig"/>.</summary>
public sealed class SongReaderJSON : SongReader
{
    private SongReaderJSON(string json) : base(json)
    {
    }

    /// <exception cref="System.Text.Json.JsonException">The text is no such document.</exception>
    /// <exception cref="InvalidDataException">A song has no "song_params".</exception>
    public static SongReaderJSON ReadFromJson(string json)
    {
        var reader = new SongReaderJSON(json);
        foreach (var config in JsonMapper.General.Read<SongParamConfig>(json).configs ?? [])
        {
            var songParams = config.song_params ?? throw new InvalidDataException($"The song '{config.id}' has no song_params");
            if (!reader.Add(config.id, songParams)) QVNDebug.Warning("Dupplicate qvnSongId: " + config.id);
        }

        reader.EndReading();
        return reader;
    }
}
