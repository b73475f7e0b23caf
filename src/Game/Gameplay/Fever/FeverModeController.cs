/*
 * Switches fever on and off by the streak passed to CheckFeverModeCondition, using the limits
 * OnCreate reads once from the test option. Each switch updates the flag, announces a color and
 * starts or stops the background particles.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Fever: after a long streak of good taps every hit counts double, until the streak breaks.</summary>
public sealed class FeverModeController : Component
{
    public Particles[] bgParticles = [];
    /// <summary>
    /// Needs at least one entry, as StartFeverMode reads the first.
    /// </summary>
    public Color[] changeColor = [Color.White];

    private bool enable;
    private bool needSliceAnim;
    private int numKeepCombo;
    private double timeStart;

    public bool isInfeverMode { get; private set; }

    /// <summary>Only players of its test have fever.</summary>
    public override void OnCreate()
    {
        var option = FeverOption.Current;
        enable = option.IsInTest;
        numKeepCombo = option.Streak;
        needSliceAnim = option.UsesSlicedBackground;
    }

    public void CheckFeverModeCondition(int streak)
    {
        // Outside the test, or with the sliced background, the streak changes nothing here.
        if (!enable || needSliceAnim) return;
        if (isInfeverMode && streak <= numKeepCombo) StopFeverMode();
        else if (!isInfeverMode && streak >= numKeepCombo) StartFeverMode();
    }

    public void StartFeverMode()
    {
        // Set before the announcement, so a handler that reads it finds the new state.
        isInfeverMode = true;
        timeStart = Clock.RealTime;
        MessageBus.Annouce(new Message(MessageBusType.FeverModeColor, changeColor[0]));
        if (!HasMoods)
            foreach (var particles in bgParticles) particles.Play();
    }

    public void StopFeverMode()
    {
        AnalyticsHelper.LogFeverEvent((float)timeStart);
        isInfeverMode = false;
        MessageBus.Annouce(new Message(MessageBusType.FeverModeColor, Color.White));
        // Stops them without asking HasMoods, so none plays on if that answer changed during
        // fever.
        foreach (var particles in bgParticles) particles.Stop();
    }

    /// <summary>The song changes the scene by its moods.</summary>
    private static bool HasMoods => GlobalService.Instance.IsMoodChangeAvailable;
}
