namespace Starlume;

/// <summary>The decade variant of the tutorial: where its songs come from.</summary>
public sealed class ABDecadeTutorial
{
    public bool enabled;
    public string? url;
    public int urlVersion;

    /// <summary>The player's option of the test, else what the configuration says for everybody.</summary>
    public static ABDecadeTutorial GetCurrent()
    {
        if (AbtestController.Instance.GetOptionAb(ABName.AB_TUTORIAL_DECADE) < 0)
            return ConfigManager.Instance.configsFrb.decadeTutorial ?? new();
        var option = AbtestController.Instance.ReadOption<ABDecadeTutorial>(ABName.AB_TUTORIAL_DECADE);
        option.enabled = true;
        return option;
    }
}
