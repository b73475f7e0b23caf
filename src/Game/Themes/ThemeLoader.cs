using Starlume.Engine;

namespace Starlume;

/// <summary>
/// One request for the template of a theme. The default theme ships with the game; its pictures are read on another thread,
/// so that placing it takes no time.
/// </summary>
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
        if (state is LoadingState.Loading or LoadingState.Loaded)
        {
            LogV2.LogWarning("Invalid theme loading state! ");
            return;
        }

        state = LoadingState.Loading;
        if (themeId != CosmeticController.ID_BG_DEFAULT) Resources2.Load_AssetBundle<Template>(themeId, Complete, Fail)?.Set_OnProgress(Follow);
        else if (Template.TryFind(themeId) is { } template) ReadPictures(() => Complete(template));
        else Fail("Load theme default error : " + themeId);
    }

    /// <summary>A theme's pictures lie in the folder of its name.</summary>
    private void ReadPictures(Action onRead)
    {
        var pictures = BuiltIn.PathsBelow(themeId).Where(static path => !Path.HasExtension(path) && Path.GetExtension(BuiltIn.FileOf(path)) == ".png").ToArray();
        Background.Run(() =>
        {
            for (var i = 0; i < pictures.Length; i++)
            {
                BuiltIn.Load<Sprite>(pictures[i]);
                var share = (i + 1f) / pictures.Length;
                MainQueue.Post(() => Follow(share));
            }

            MainQueue.Post(onRead);
        });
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
