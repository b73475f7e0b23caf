using System.Globalization;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Measures how late the sound is heard. A marker runs along a bar in step with a click track; where it stands when the player
/// taps to the click is the delay. The other file of this class holds the track and the marker.
/// </summary>
public sealed partial class SyncMusicPopup : StateView
{
    internal const string HeadsetCountKey = "HEADSET_LIMIT";

    public const float TOLERANCE = 0.0001f;

    /// <summary>Seconds until a held step button repeats.</summary>
    public const float HOLD_TIME = 0.5f;

    /// <summary>The home screen gives its headset tip until this count is reached.</summary>
    private const int HeadsetTips = 3;

    public UiSlider scrollbar = null!;
    public UiText syncTimeTxt = null!;
    public Node confirmPopup = null!;
    public UiToggle hideToggle = null!;

    // Seconds
    public float minValue;
    public float maxValue = 1;
    public float stepValue = 0.005f;

    private float _defaultValueNormal;
    private float _defaultValueHeadset;

    /// <summary>-1 or 1 while a step button is held.</summary>
    private int _heldDirection;
    private float _heldSeconds;

    /// <summary>The delay being edited, in seconds.</summary>
    public float currentValue { get; private set; }

    private float ValueAtOpening => Headset.IsPluggedIn ? _defaultValueHeadset : _defaultValueNormal;

    public override void OnCreate()
    {
        Listen(scrollbar.Changed, OnScrollbarChange, Until.Destroyed);
        Listen(hideToggle.Changed, OnChangeHideToggle, Until.Destroyed);
    }

    public override void OnSet(object? data)
    {
        confirmPopup.Active = false;
        // Only the clicks are heard here. Music that starts meanwhile is silent until the end.
        PlaySongPreviewManager.Instance.EndPreview();
        MenuMusic.Duck(1);
        if (Prefs.GetInt(HeadsetCountKey) < HeadsetTips) Prefs.SetInt(HeadsetCountKey, HeadsetTips);
        _defaultValueNormal = Headset.DelayOf(isHeadset: false);
        _defaultValueHeadset = Headset.DelayOf(isHeadset: true);
        currentValue = ValueAtOpening;
        OnChangeHideToggle(hideToggle.IsOn);
        PrepareTrack();
        UpdateSyncLine();
    }

    public override void OnFixedStep()
    {
        if (_heldDirection != 0 && _heldSeconds > HOLD_TIME) Step(_heldDirection);
    }

    public override void OnFrame()
    {
        if (_heldDirection != 0) _heldSeconds += Clock.RealDelta;
        MoveMarker();
    }

    public override void OnKeyBack() => ClosePopup();

    public override void Close()
    {
        if (!IsOpen) return;
        confirmPopup.Active = false;
        StopAudio();
        base.Close();
    }

    public void UpdateSyncLine()
    {
        scrollbar.SetWithoutNotify((currentValue - minValue) / (maxValue - minValue));
        syncTimeTxt.SetKey("sync.seconds", currentValue.ToString("0.000", CultureInfo.InvariantCulture));
    }

    public void OnScrollbarChange(float val) => SetValue(float.Lerp(minValue, maxValue, val));

    [Bindable]
    public void ButtonDecrease_OnClick() => Step(-1);

    [Bindable]
    public void ButtonIncrease_OnClick() => Step(1);

    [Bindable]
    public void OnDcrDown() => Hold(-1);

    [Bindable]
    public void OnIcrDown() => Hold(1);

    [Bindable]
    public void OnDcrUp() => Release(-1);

    [Bindable]
    public void OnIcrUp() => Release(1);

    public void OnChangeHideToggle(bool value) => runningPoint.Active = !value;

    /// <summary>Stores nothing.</summary>
    [Bindable]
    public void ButtonReset_OnClick()
    {
        if (Headset.IsPluggedIn) _defaultValueHeadset = Headset.DefaultDelay;
        else _defaultValueNormal = Headset.DefaultDelay;
        SetValue(Headset.DefaultDelay);
    }

    [Bindable]
    public void ButtonDone_OnClick()
    {
        Headset.Delay = currentValue;
        Prefs.Save();
        Close();
    }

    /// <summary>Asks before a changed value is dropped.</summary>
    [Bindable]
    public void ClosePopup()
    {
        if (Math.Abs(currentValue - ValueAtOpening) <= TOLERANCE)
        {
            Close();
            return;
        }

        confirmPopup.Active = true;
        confirmPopup.Scale = Vector2.Zero;
        confirmPopup.ScaleTo(1, 0.25f).Ease(Ease.OutBack).RealTime();
    }

    [Bindable]
    public void YesChange() => ButtonDone_OnClick();

    [Bindable]
    public void NoChange() => Close();

    [Bindable]
    public void CloseAction() => Close();

    private void Hold(int direction)
    {
        if (_heldDirection != 0) return;
        _heldDirection = direction;
        _heldSeconds = 0;
        Step(direction);
    }

    private void Release(int direction)
    {
        if (_heldDirection == direction) _heldDirection = 0;
    }

    private void Step(int direction) => SetValue(currentValue + direction * stepValue);

    private void SetValue(float seconds)
    {
        currentValue = Math.Clamp(seconds, minValue, maxValue);
        UpdateSyncLine();
    }
}
