namespace Starlume;

/// <summary>One A/B test as published in the configuration and as stored after the draw.</summary>
public sealed partial class AbTestModel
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
