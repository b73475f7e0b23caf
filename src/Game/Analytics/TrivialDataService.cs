using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The sampling number of each event name. The file holds the map under both member names.</summary>
public sealed class TrivialDataModel
{
    public Dictionary<string, int>? _eventSampling;

    public Dictionary<string, int> EventSampling
    {
        get => _eventSampling ??= [];
        set => _eventSampling = value;
    }
}

/// <summary>Keeps a <see cref="TrivialDataModel"/> in a small file beside the player's data.</summary>
public sealed class TrivialDataService : SingletonMono<TrivialDataService>
{
    public const string FILE_NAME = "trivial";

    private TrivialDataModel? _data;
    private bool _needSave;

    public TrivialDataModel Data
    {
        get
        {
            if (_data == null) InitData();
            return _data!;
        }
    }

    public void InitData()
    {
        var json = Encoding.UTF8.GetString(FileUtilities.LoadFile(FILE_NAME) ?? []);
        if (!JsonMapper.Members.TryRead(json, out _data, out _)) CreateNewData();
    }

    public void CreateNewData()
    {
        _data = new TrivialDataModel { EventSampling = [] };
        ShouldSave();
    }

    public void ShouldSave() => _needSave = true;

    /// <summary>Writes the file if it has ever been marked for saving.</summary>
    public void Save()
    {
        if (_needSave) FileUtilities.SaveFile(Encoding.UTF8.GetBytes(JsonMapper.Members.Write(Data)), FILE_NAME);
    }
}
