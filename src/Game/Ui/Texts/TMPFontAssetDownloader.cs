using Starlume.Engine;

namespace Starlume;

/// <summary>Loads the font of a language with a script of its own on a worker thread, so that no frame has to wait for it.</summary>
public sealed class TMPFontAssetDownloader : Component
{
    private static readonly string[] Languages =
        ["Japanese", "Korean", "Chinese (Simplified)", "Chinese (Traditional)", "Vietnamese", "Hindi"];

    /// <summary>The family that was loaded last; null until one is.</summary>
    public static string? fontAsset { get; private set; }

    public static bool IsSpecialFontLanguage() => Languages.Contains(Localization.Language);
    public static bool ShouldLoadFont() => IsSpecialFontLanguage();

    /// <summary>Makes a shipped font family ready for drawing and returns it. Thread-safe.</summary>
    public static string CreateFontAsset(string font)
    {
        UiText.PrepareFont(font);
        return font;
    }

    public override void OnStart()
    {
        if (ShouldLoadFont()) LoadFont();
    }

    public void LoadFont()
    {
        var font = UiText.LanguageFont;
        Background.Run(() =>
        {
            var asset = CreateFontAsset(font);
            MainQueue.Post(() => fontAsset = asset);
        });
    }
}
