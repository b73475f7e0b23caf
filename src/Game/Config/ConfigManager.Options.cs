using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Options that tests and the configuration decide, read once and kept.</summary>
public partial class ConfigManager
{
    private const string PitchKey = "EffectAudioPitchGameplay";

    private SongSuggestionOption? songSuggestionOption;
    private ABTestSongOfTheDay? songOfTheDay;
    private bool? longNoteHaptic;
    private string? longNoteDefaultAhap;

    /// <summary>The device can give the haptics of long notes.</summary>
    public bool isLongNoteHapticSupport { get; set; }

    /// <summary>Settings of the song of the day.</summary>
    public ABTestSongOfTheDay configSOTD
    {
        get
        {
            if (songOfTheDay is not null) return songOfTheDay;
            if (string.IsNullOrEmpty(configsFrb.sotd_config)) return songOfTheDay = new();
            if (JsonMapper.General.TryRead(configsFrb.sotd_config, out songOfTheDay, out var mistake)) return songOfTheDay;
            LogV2.LogError("Cant parse SOTD config " + mistake);
            return songOfTheDay = new();
        }
    }

    public SongSuggestionOption SongSuggestionOption => songSuggestionOption ??= ReadSongSuggestion();

    public bool UseLongNoteHaptic =>
        (longNoteHaptic ??= AbtestController.Instance.GetOptionAb(ABName.AB_LONG_NOTE_HAPTIC) >= 0) && isLongNoteHapticSupport;

    /// <summary>Haptics of long notes as the game ships them, if it does.</summary>
    public string? LongNoteDefaultAHAP => longNoteDefaultAhap;

    public override void OnStart()
    {
        var path = Path.Combine(Files.ContentFolder, "StreamingAssets", "LongNoteAhap.json");
        if (File.Exists(path))
            longNoteDefaultAhap = File.ReadAllText(path);
        else
            LogV2.Log("xxx no file: " + path);
    }

    /// <summary>
    /// The player's group in the test of a constant pitch, drawn once for each install. A game follows the song's own setting.
    /// </summary>
    public bool GetEffectAudio()
    {
        var forced = configs.abTestChangePitchGameplay;
        if (forced != -1)
            return forced == 0;
        if (!Prefs.Has(PitchKey))
            Prefs.SetInt(PitchKey, Rand.Range(0, 100) < (configs.abTestChangePitchGameplayPercent) ? 1 : 0);
        return Prefs.GetInt(PitchKey) == 0;
    }

    /// <summary>The option's text is "option;number[;URL]".</summary>
    private static SongSuggestionOption ReadSongSuggestion()
    {
        if (AbtestController.Instance.GetOptionAb(ABName.AB_SONG_SUGGESTION) < 0)
            return new();
        var data = AbtestController.Instance.GetDataOptionAb(ABName.AB_SONG_SUGGESTION);
        var parts = data.Split(';');
        if (parts.Length < 2)
        {
            LogV2.LogError("Fail to parse data SongSuggestion " + data);
            return new();
        }
        return new()
        {
            isInAbtest = true,
            optionSuggest = AbTestModel.ToEnum(parts[0], SongSuggestionOption.SuggestionOption.Ab_levelpopup),
            numberSongSuggest = int.TryParse(parts[1], CultureInfo.InvariantCulture, out var number) ? number : 0,
            urlSongList = parts.Length == 3 ? parts[2] : "",
        };
    }
}
