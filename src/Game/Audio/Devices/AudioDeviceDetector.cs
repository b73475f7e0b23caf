using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>Follows which audio output is in use, and reports external ones that come and go.</summary>
public sealed partial class AudioDeviceDetector : MonoSingleton<AudioDeviceDetector>
{
    /// <summary>The system may switch its output a moment after it has reported a device.</summary>
    private const float RefreshSeconds = 1;

    private readonly AudioDeviceAndroid _audioDevice = new();
    private AudioDeviceInfo? _currentDeviceInfo;
    private bool _isRegistered;

    public event Action<AudioDeviceInfo>? OnAudioDeviceAdded;
    public event Action<AudioDeviceInfo>? OnAudioDeviceRemoved;

    /// <summary>The output in use; null when there is none.</summary>
    public static AudioDeviceInfo? GetInfo() =>
        Instance.IfAlive() is { } detector ? detector._currentDeviceInfo ??= detector._audioDevice.GetInfo() : null;

    public static void RegisterAudioDeviceEvents() => Instance.Register();

    /// <summary>Replaces each surrogate pair and each lone surrogate.</summary>
    public static string RemoveSurrogatePairs(string str, string replacementCharacter) =>
        Surrogates().Replace(str, _ => replacementCharacter);

    public override void OnCreate()
    {
        Node.Name = nameof(AudioDeviceDetector);
        Register();
    }

    /// <param name="param">"name;raw type".</param>
    public void OnAudioDeviceAddedAndroid(string param) =>
        OnChange(param, "added", AnalyticsHelper.LogAudioDeviceConnect, OnAudioDeviceAdded);

    public void OnAudioDeviceRemovedAndroid(string param) =>
        OnChange(param, "removed", AnalyticsHelper.LogAudioDeviceDisconnect, OnAudioDeviceRemoved);

    [GeneratedRegex(@"[\uD800-\uDBFF][\uDC00-\uDFFF]|[\uD800-\uDFFF]")]
    private static partial Regex Surrogates();

    private void Register()
    {
        if (_isRegistered) return;
        _isRegistered = true;
        _audioDevice.RegisterEvents();
    }

    private void OnChange(string param, string verb, Action<AudioDeviceInfo> log, Action<AudioDeviceInfo>? listeners)
    {
        LogV2.Log($"[AudioDeviceInfo] On Audio device {verb} native:{param}");
        if (_audioDevice.ParseStringInfo(param) is { } info)
        {
            Refresh();
            if (info.deviceType != AudioDeviceType.Internal)
            {
                log(info);
                listeners?.Invoke(info);
            }
        }

        Tween.Kill(this);
        Tween.Call(this, RefreshSeconds, Refresh).RealTime();
    }

    private void Refresh() => _currentDeviceInfo = _audioDevice.GetInfo();
}
