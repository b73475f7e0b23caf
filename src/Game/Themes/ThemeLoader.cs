using Starlume.Engine;

namespace Starlume;

/// <summary>One request for the template of a theme. The default theme ships with the game and is there at once.</summary>
public sealed class ThemeLoader(string themeId)
{
    public string themeId { get; } = themeId.ToLowerInvariant();
    public LoadingState state { get; private set; }

    /// <summary>0 to 1.</summary>
    public float progress { get; private set; }
    public string error { get; private set; } = "";
    public Template? Object { get; private set; }

    public Action<ThemeLoader>? OnComplete { get; init; }
    public Action<ThemeLoader>? OnError { get; init; }
    public Action<ThemeLoader>? OnProgress { get; init; }

    public void StartLoad()
    {
        if (themeId == CosmeticController.ID_BG_DEFAULT)
        {
            if (Template.TryFind(themeId) is { } template) Complete(template);
            else Fail("Load theme default error : " + themeId);
            return;
        }

        if (state is LoadingState.Loading or LoadingState.Loaded)
        {
            LogV2.LogWarning("Invalid theme loading state! ");
            return;
        }

        state = LoadingState.Loading;
        Resources2.Load_AssetBundle(themeId, Complete, Fail, Follow);
    }

    private void Complete(Template template)
    {
        (Object, state, progress) = (template, LoadingState.Loaded, 1);
        OnComplete?.Invoke(this);
    }

    private void Fail(string text)
    {
        (error, state) = (text, LoadingState.Error);
        OnError?.Invoke(this);
    }

    private void Follow(float value)
    {
        progress = value;
        OnProgress?.Invoke(this);
    }
}
