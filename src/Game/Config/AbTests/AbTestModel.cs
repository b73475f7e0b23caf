using Starlume.Engine;

namespace Starlume;

/// <summary>One A/B test as published in the configuration and as stored after the draw.</summary>
public sealed class AbTestModel
{
    public string abName = "AB_CONTINUE_APR1";
    public List<string>? eventName; // one analytics event per option
    public int percentUserAb = 5; // share of new installs drawn into a running test; 101 takes them all
    public string state = "FOCUS";
    public List<int> percentOps = [50, 25, 25]; // weight of each option; 101 forces one
    public int focusOp; // the chosen option, negative for none
    public string applyFor = "newuser";
    public string dataJsonStr = "";
    public List<string>? listData; // one text per option

    private AbTestState _state;
    private ABName _name;

    /// <summary>The option's data as <see cref="GetDataAbTest{T}"/> read it first.</summary>
    public object? DataTransfer { get; set; }

    public ABName GetAbName() => _name != ABName.NONE ? _name : _name = ToEnum(abName, ABName.UNDEFINED);

    public AbTestState GetState() => _state != AbTestState.NONE ? _state : _state = ToEnum(state, AbTestState.STOP);

    /// <summary>The value of exactly this name, else the fallback.</summary>
    public static T ToEnum<T>(string text, T fallback)
        where T : struct, Enum => Enum.IsDefined(typeof(T), text) ? Enum.Parse<T>(text) : fallback;

    /// <summary>The data of an option as a record; the first answer is kept, whatever the option.</summary>
    public T? GetDataAbTest<T>(int option)
        where T : class
    {
        if (DataTransfer != null)
            return DataTransfer as T;
        if (listData == null || option >= listData.Count)
            return null;
        if (option < 0 || !JsonMapper.General.TryRead(listData[option], out T? data, out _))
        {
            LogV2.LogError("Can't Parse JsonDataABtest");
            return null;
        }

        DataTransfer = data;
        return data;
    }
}

/// <summary>A versioned list of A/B tests.</summary>
public sealed class AbtestVersionModel
{
    public int dataVersion;
    public List<AbTestModel>? data;
}

public enum AbTestState
{
    NONE,
    STOP,
    RUN,
    FOCUS,
}
