using Starlume.Engine;

namespace Starlume;

/// <summary>Downloads the fallback font of the languages with letters of their own, for <see cref="TMPTextReplacement"/>.</summary>
public sealed class TMPFontAssetDownloader : Component
{
    public const string FONT_ASSET_BUNDLE = "font/arialunicode";

    private static readonly string[] Languages =
        ["Japanese", "Korean", "Chinese (Simplified)", "Chinese (Traditional)", "Vietnamese", "Hindi"];

    /// <summary>Null until a download has succeeded.</summary>
    public static Font? fontAsset { get; private set; }

    public static bool IsSpecialFontLanguage() => Languages.Contains(Localization.Language);

    public static bool ShouldLoadFont() => IsSpecialFontLanguage();

    /// <summary>Labels draw from a font's outlines at any size, so it needs no atlas and serves as it is.</summary>
    public static Font CreateFontAsset(Font font) => font;

    public override void OnStart()
    {
        if (ShouldLoadFont()) LoadFont();
    }

    public void LoadFont() => Resources2.Load_AssetBundle<Font>(FONT_ASSET_BUNDLE, static font => fontAsset = CreateFontAsset(font));
}
