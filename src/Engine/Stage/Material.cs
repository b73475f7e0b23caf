using System.Text.RegularExpressions;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A blend mode.</summary>
public enum BlendKind { Normal, Additive, Multiply }

/// <summary>
/// How a visual is coloured: a blend mode, and a shipped shader that its picture is multiplied by. The shader's
/// uniforms are set by name. Visuals may share a material; a change then affects all of them.
/// </summary>
public sealed partial class Material
{
    private readonly SKRuntimeEffect? _effect;
    private readonly SKRuntimeEffectUniforms? _values;
    private readonly Dictionary<string, float> _numbers = [];
    private readonly Dictionary<string, Color> _colors = [];
    private readonly SKPaint _layer = new();
    private readonly SKPaint _multiply = new() { BlendMode = SKBlendMode.Modulate };
    private SKShader? _shader;
    private Bounds _area;
    private BlendKind _blend;

    public Material(BlendKind blend = BlendKind.Normal) => Blend = blend;

    /// <param name="shader">A file under "shaders" in the shipped resources, such as "Custom/SpriteGradient".</param>
    public Material(string shader, BlendKind blend = BlendKind.Normal) : this(blend)
    {
        Shader = shader;
        var source = BuiltIn.Need<string>("shaders/" + shader);
        _effect = SKRuntimeEffect.CreateShader(source, out var errors);
        if (_effect == null) throw new InvalidDataException($"The shader '{shader}' is faulty: {errors}");
        _values = new SKRuntimeEffectUniforms(_effect);
        // Skia leaves the uniforms' memory uninitialised.
        foreach (Match uniform in Uniform().Matches(source))
        {
            if (uniform.Groups[1].Length > 0) SetColor(uniform.Groups[2].Value, Color.White);
            else SetFloat(uniform.Groups[2].Value, 0);
        }
    }

    /// <summary>"Additive", "Multiply", or the name of a shader; each call returns a new material.</summary>
    public static Material Parse(string text) => Enum.TryParse<BlendKind>(text, out var blend) ? new Material(blend) : new Material(text);

    public string Shader { get; } = "";

    public BlendKind Blend
    {
        get => _blend;
        set
        {
            _blend = value;
            _layer.BlendMode = Mode;
        }
    }

    public Color GetColor(string name) => _colors.GetValueOrDefault(name, Color.White);

    public void SetFloat(string name, float value)
    {
        if (_numbers.TryGetValue(name, out var known) && known == value) return;
        _numbers[name] = value;
        if (Knows(name)) _values![name] = value;
    }

    public void SetColor(string name, Color value)
    {
        if (_colors.TryGetValue(name, out var known) && known == value) return;
        _colors[name] = value;
        if (Knows(name)) _values![name] = new SKColorF(value.R, value.G, value.B, value.A);
    }

    /// <summary>What the visual itself is drawn with; a shader needs its picture alone first.</summary>
    internal SKBlendMode InnerBlend => _effect == null ? Mode : SKBlendMode.SrcOver;

    internal void Begin(SKCanvas canvas, in Bounds area)
    {
        if (_effect != null) BeginLayer(canvas, area);
    }

    internal void End(SKCanvas canvas, in Bounds area)
    {
        if (_effect != null) EndLayer(canvas, area);
    }

    /// <summary>For visuals that cannot draw with <see cref="InnerBlend"/>: the layer blends for them.</summary>
    internal void BeginLayer(SKCanvas canvas, in Bounds area)
    {
        canvas.SaveLayer(ToRect(area), _layer);
        canvas.Save();
    }

    internal void EndLayer(SKCanvas canvas, in Bounds area)
    {
        canvas.Restore();
        if (_effect != null)
        {
            if (_shader == null || _area != area) MakeShader(area);
            canvas.DrawRect(ToRect(area), _multiply);
        }

        canvas.Restore();
    }

    private SKBlendMode Mode => _blend switch
    {
        BlendKind.Additive => SKBlendMode.Plus,
        BlendKind.Multiply => SKBlendMode.Modulate,
        _ => SKBlendMode.SrcOver,
    };

    private bool Knows(string name)
    {
        if (_values == null || !_values.Contains(name)) return false;
        _shader?.Dispose();
        _shader = null;
        return true;
    }

    /// <summary>The shader's coordinates run from 0 to 1, from the lower left to the upper right.</summary>
    private void MakeShader(in Bounds area)
    {
        _shader?.Dispose();
        _area = area;
        _shader = _effect!.ToShader(_values, new SKRuntimeEffectChildren(_effect),
            new SKMatrix(area.Size.X, 0, area.Min.X, 0, area.Size.Y, area.Min.Y, 0, 0, 1));
        _multiply.Shader = _shader;
    }

    [GeneratedRegex(@"\buniform\s+(?:float|half)(4?)\s+(\w+)\s*;")]
    private static partial Regex Uniform();

    private static SKRect ToRect(in Bounds bounds) => new(bounds.Min.X, bounds.Min.Y, bounds.Max.X, bounds.Max.Y);
}
