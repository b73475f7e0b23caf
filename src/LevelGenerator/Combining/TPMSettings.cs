namespace Stagemill;

/// <summary>The bounds of a level's rate in notes a minute (TPM), and the rate measured on a finished list.</summary>
public sealed class TPMSettings
{
    private const float Highest = 1000;
    private const float Shortest = 0.01f;

    public TPMSettings(float targetAVG, float minTPM, float maxTPM, float allowedErrorWindow)
        : this(targetAVG, minTPM, maxTPM, timeStep: 0.2f, timeWindow: 3, allowedErrorWindow) { }

    public TPMSettings(float targetAVG, float minTPM, float maxTPM, float timeStep, float timeWindow, float allowedErrorWindow)
    {
        TargetAVG = targetAVG;
        MinAllowed = minTPM;
        MaxAllowed = maxTPM;
        TimeStep = timeStep;
        TimeWindow = timeWindow;
        AllowedErrorWindow = allowedErrorWindow;
    }

    public float TargetAVG { get; set => field = SanitizeValue(value, 1, Highest); }
    public float MinAllowed { get; set => field = SanitizeValue(value, 1, Highest); }
    public float MaxAllowed { get; set => field = SanitizeValue(value, 1, Highest); }

    /// <summary>Seconds from one measuring window to the next.</summary>
    public float TimeStep { get; set => field = SanitizeValue(value, Shortest, Highest); }

    /// <summary>Seconds that a measuring window lasts.</summary>
    public float TimeWindow { get; set => field = SanitizeValue(value, Shortest, Highest); }
    public float AllowedErrorWindow { get; set => field = SanitizeValue(value, Shortest, Highest); }

    public float EffectiveAVG { get; private set; }

    /// <summary>The mean of the slowest quarter of the windows.</summary>
    public float EffectiveMin { get; private set; }

    /// <summary>The mean of the fastest fifth of the windows.</summary>
    public float EffectiveMax { get; private set; }

    /// <summary>The rate in each window; null until measured, and for notes that do not outlast one window.</summary>
    public float[]? CalculatedTPM { get; private set; }

    public static float SanitizeValue(float value, float min, float max) => Math.Clamp(value, min, max);

    /// <summary>Measures sorted notes. Windows that reach the last note are left out.</summary>
    public void UpdateCalculatedTPMAndAVGTPM(IReadOnlyList<NoteData> notes)
    {
        if (notes.Count == 0) return;
        var rates = new List<float>();
        var (first, end) = (0, 0);
        // In single precision the sum would stop growing late in a long list.
        for (var time = 0.0; time <= notes[^1].Time; time += TimeStep)
        {
            while (notes[first].Time < (float)time) first++;
            while (end < notes.Count && notes[end].Time <= (float)time + TimeWindow) end++;
            if (end == notes.Count) break;
            rates.Add((end - first) / TimeWindow * 60);
        }
        CalculatedTPM = rates.Count > 0 ? [.. rates] : null;
        if (rates.Count > 0) EffectiveAVG = rates.Average();
    }

    /// <summary>Fewer than five windows give NaN.</summary>
    public void UpdateMaxMinEffectiveTPM()
    {
        if (CalculatedTPM is not { Length: > 0 and var count }) return;
        var sorted = CalculatedTPM.Order().ToArray();
        EffectiveMin = StagemillUtil.GetMean(sorted, 0, count / 4);
        EffectiveMax = StagemillUtil.GetMean(sorted, count - count / 5, count);
    }
}
