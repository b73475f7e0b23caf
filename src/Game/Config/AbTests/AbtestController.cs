using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Decides which A/B tests this install is in, for the rest of the run. At most one running test is drawn, at the very first
/// start, and kept from then on; focus tests hold for everybody they apply to, with the option that the configuration names.
/// </summary>
public sealed partial class AbtestController : Singleton<AbtestController>
{
    private const string KnownPref = "CHECK_NEW_USER_FOR_AB_TEST";
    private const string DrawnPref = "MODEL_ABTEST";
    private const string NewUserFocusPref = "NEWUSERFOCUS";

    private List<AbTestModel>? _running;

    /// <summary>The tests that this player is in.</summary>
    public List<AbTestModel> listAllAbtestModel = [];

    public AbTestModel? choosedABTest;

    /// <summary>All running tests. The list belongs to the configuration: what is removed here is gone there too.</summary>
    public List<AbTestModel> lAllAbTest => _running ??= ConfigManager.Instance.configsFrb.GetListAllAbtest;

    /// <summary>
    /// Assigns the tests; called once in a run, before anybody asks. An install whose first start had no remote
    /// configuration is never drawn into a running test.
    /// </summary>
    public void RunAbSystem(bool fetchOk)
    {
        RemoveABUndefined();
        var isNew = Prefs.GetInt(KnownPref, -1) == -1;
        if (isNew)
            Prefs.SetInt(KnownPref, 1);
        if (isNew && !fetchOk)
            AnalyticsHelper.LogNormalAnalytic(Device.IsOnline ? "fetchmissing_online" : "fetchmissing_offline");
        if (isNew && fetchOk)
            Draw();
        else
            Restore();
        AddFocusTests(isNew);
        DebugInfo(
            $"isNewUser {isNew} allAbtest {string.Concat(listAllAbtestModel.Select(test => $"{test.GetAbName()} focus {test.focusOp} -- "))}");
    }

    /// <summary>Draws the option of a test, reports it and remembers both.</summary>
    public void AbtestOptionChoosed(ref AbTestModel test)
    {
        test.focusOp = GetIndexRandom(test.percentOps);
        if (test.focusOp < (test.eventName?.Count ?? 0))
        {
            var name = test.eventName![test.focusOp];
            AnalyticsHelper.LogNormalAnalytic(name);
            AnalyticsHelper.LogNormalAnalytic("Ab_test", "name", name);
        }
        else
        {
            DebugInfo("eventName error");
        }

        Prefs.SetString(DrawnPref, JsonMapper.Plain.Write(test));
        Prefs.Save();
    }

    /// <summary>A weighted draw; a weight of exactly 101 forces its index.</summary>
    public int GetIndexRandom(List<int> weights) => WeightedDraw.Index(weights, weight => weight == 101);

    public void RemoveAb(ABName name)
    {
        var index = lAllAbTest.FindIndex(test => test.GetAbName() == name);
        if (index >= 0)
            lAllAbTest.RemoveAt(index);
    }

    public void RemoveABUndefined()
    {
        foreach (var test in lAllAbTest.FindAll(test => test.GetAbName() == ABName.UNDEFINED))
        {
            DebugInfo("*AB test UNDEFINED: " + test.abName);
            lAllAbTest.Remove(test);
        }
    }

    public AbTestModel? GetModelAb(ABName name) => listAllAbtestModel.Find(test => test.GetAbName() == name);

    /// <summary>The test whether or not the player is in it.</summary>
    public AbTestModel? GetModelAbInAll(ABName name) => lAllAbTest.Find(test => test.GetAbName() == name);

    /// <summary>The player's option, -1 outside the test.</summary>
    public int GetOptionAb(ABName name) => GetModelAb(name)?.focusOp ?? -1;

    /// <summary>The data of the player's option, empty outside the test.</summary>
    public string GetDataOptionAb(ABName name) =>
        GetModelAb(name) is { listData: { } data, focusOp: var option } && option >= 0 && option < data.Count ? data[option] : "";

    /// <summary>The data of the player's option as a record; outside the test, or when it cannot be read, a new one.</summary>
    public T ReadOption<T>(ABName name)
        where T : class, new()
    {
        var data = GetDataOptionAb(name);
        if (string.IsNullOrWhiteSpace(data))
            return new T();
        if (JsonMapper.General.TryRead(data, out T? record, out var error))
            return record;
        LogV2.LogError($"The option data of {name} cannot be read: {error}", verbose: true);
        return new T();
    }

    private void Draw()
    {
        var running = lAllAbTest.FindAll(test => test.GetState() == AbTestState.RUN);
        if (running.Count == 0)
        {
            AnalyticsHelper.LogNormalAnalytic("Ab_test", "name", "Ab_null");
            return;
        }

        List<int> weights = [0, .. running.Select(test => test.percentUserAb)];
        weights[0] = Math.Max(0, 100 - weights.Sum());
        var drawn = GetIndexRandom(weights);
        if (drawn == 0)
        {
            AnalyticsHelper.LogNormalAnalytic("Ab_Current");
            AnalyticsHelper.LogNormalAnalytic("Ab_Current_total");
            AnalyticsHelper.LogNormalAnalytic("Ab_test", "name", "Ab_Current");
            DebugInfo("Ab_Current");
            return;
        }

        var test = running[drawn - 1];
        listAllAbtestModel.Add(test);
        AbtestOptionChoosed(ref test);
        if (test.GetAbName() == ABName.AB_NULL)
            AnalyticsHelper.LogNormalAnalytic("Ab_Current_total");
    }

    /// <summary>The test keeps the options and data of the day on which it was drawn, for as long as it runs.</summary>
    private void Restore()
    {
        var text = Prefs.GetString(DrawnPref);
        if (text.Length == 0)
            return;
        if (!JsonMapper.Plain.TryRead(text, out AbTestModel? drawn, out _))
        {
            DebugInfo("parse Json MODEL_ABTEST error");
            return;
        }

        foreach (var test in lAllAbTest)
        {
            if (test.GetAbName() != drawn.GetAbName() || test.GetState() != AbTestState.RUN)
                continue;
            listAllAbtestModel.Add(drawn);
            DebugInfo($"old user update model {drawn.GetAbName()} focus {drawn.focusOp}");
        }
    }

    private void AddFocusTests(bool isNew)
    {
        foreach (var test in lAllAbTest)
        {
            if (test.GetState() != AbTestState.FOCUS)
                continue;
            if (test.applyFor == "newuser")
            {
                if (!isNew && Prefs.GetInt(NewUserFocusPref, -1) != 1)
                    continue;
                Prefs.SetInt(NewUserFocusPref, 1);
            }
            else if (test.GetAbName() == ABName.AB_SUBSCRIPTION_PRICE)
            {
                LogV2.LogWarning("Force remove AB_SUBSCRIPTION_PRICE unuse in Android");
                continue;
            }

            listAllAbtestModel.Add(test);
        }
    }
}
