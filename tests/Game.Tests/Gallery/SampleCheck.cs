using System.Text.RegularExpressions;
using SkiaSharp;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Opens a sample and lists what a player would find wrong with it.</summary>
public static partial class SampleCheck
{
    /// <summary>The source language, long words, another alphabet, and the fallback fonts.</summary>
    private static readonly string[] Languages = ["English", "German", "Russian", "Japanese"];

    public static List<string> FaultsOf(Sample sample) =>
        [.. Languages.SelectMany(language => FaultsOf(sample, language).Select(fault => $"{language}: {fault}"))];

    public static List<string> FaultsOf(Sample sample, string language)
    {
        var faults = new List<string>();
        var missingKeys = new HashSet<string>();
        try
        {
            using var game = sample.Open(language, _ => Localization.Missing += key => missingKeys.Add(key));
            // What lies under a popup has samples of its own.
            var floor = Overlays.All.LastOrDefault(overlay => overlay.HasShade)?.Node.GetInChildren<UiCanvas>()?.Depth ?? int.MinValue;
            foreach (var label in SceneTree.FindAll<UiText>().Where(
                label => IsShown(label) && label.Node.GetInParents<UiCanvas>()?.Depth >= floor))
                faults.AddRange(FaultsOf(label, sample, missingKeys).Select(fault => $"{Describe(label.Node)} {fault}: \"{label.Text}\""));
            if (language == "English") Paint();
            if (!sample.StaysOpen && !CanLeave(game, sample))
                faults.Add(sample.Leave == null ? "Escape does not close the popup" : "Leave does not close the popup");
        }
        catch (Exception exception)
        {
            faults.Add(exception is TimeoutException or InvalidOperationException ? exception.Message : exception.ToString());
        }

        return faults;
    }

    private static IEnumerable<string> FaultsOf(UiText label, Sample sample, HashSet<string> missingKeys)
    {
        var text = label.Text;
        foreach (var key in missingKeys.Where(key => key.Length > 0 && Regex.IsMatch(text, $@"(?<![\w.]){Regex.Escape(key)}(?!\w)")))
            yield return $"lacks the text '{key}'";
        if (Placeholder().IsMatch(label.ShownText)) yield return "has an unfilled placeholder";
        if (Upwards(label.Node).Any(node => sample.MayCut.Any(name => GameDriver.IsCalled(node, name)))) yield break;
        if (label.MissingGlyphs is { Length: > 0 } glyphs) yield return $"has no glyph for '{glyphs}'";
        if (label.IsCut) yield return "is cut";
    }

    private static bool IsShown(UiText label) =>
        label.IsWorking && label.Color.A > 0 && label.Text.Length > 0
        && !Upwards(label.Node).Any(node => node.Get<UiGroup>() is { IsWorking: true, Alpha: <= 0 });

    private static IEnumerable<Node> Upwards(Node from)
    {
        for (var node = from; node.Alive(); node = node.Parent) yield return node;
    }

    /// <summary>The last steps of the node's path, with ids in place of the names that unnamed nodes inherit.</summary>
    private static string Describe(Node node) =>
        string.Join('/', Upwards(node).Take(5).Reverse().Select(step => step.TemplateId ?? step.Name));

    /// <summary>Some errors are logged only while painting. The picture is tiny, since nobody looks at it.</summary>
    private static void Paint()
    {
        const int width = 59, height = 105;
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        Renderer.Draw(surface.Canvas, width, height);
    }

    private static bool CanLeave(GameDriver game, Sample sample)
    {
        if (Overlays.Top is not { } popup) return true;
        if (sample.Leave is { } leave) leave(game);
        else game.Press(Keys.Back);
        // Not for long: a popup that closes by itself later has not answered the key.
        if (Overlays.All.Contains(popup)) game.Run(1);
        return !Overlays.All.Contains(popup);
    }

    [GeneratedRegex(@"\{\d+(:[^}]*)?\}")]
    private static partial Regex Placeholder();
}
