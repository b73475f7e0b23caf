using Starlume.Engine;

namespace Starlume;

/// <summary>Tells of a number of new songs, or, with 0, that the player's diamonds are enough for one.</summary>
public sealed class MessageBuyNewSongPopup : SSController
{
    /// <summary>Absent until the notice is due, 1 once it has been given, 0 if the player needs none.</summary>
    private const string StateKey = "TUTORIAL_BUY_PREMIUM_SONG";

    public UiText lbl1 = null!;
    public UiText lbl2 = null!;

    /// <summary>The player has had the notice and has not bought a song since.</summary>
    public static bool IsLessonDue => Prefs.GetInt(StateKey) == 1;

    /// <summary>After a new level: gives the notice the first time that a song can be afforded.</summary>
    public static void ShowIfAffordable()
    {
        var player = PlayerDataService.Instance;
        if (Prefs.Has(StateKey) || player.GetVipPass() || player.IsSongBought() || UseCurrencyWithConfig.IsRemoveCurrency) return;
        var songs = ConfigManager.Instance.configSongData?.GetSongListFilter(SongListTabType.PREMIUM, ConfigSongData.EveryCategory) ?? [];
        if (!songs.Exists(song => song.priceRuby > 0 && song.priceRuby <= player.GetRuby())) return;
        Prefs.SetInt(StateKey, 1);
        SceneManager.Instance.OpenPopup(Scenes.MessageBuyNewSongPopup, 0);
    }

    public static void MarkKnown()
    {
        Prefs.SetInt(StateKey, 0);
        Prefs.Save();
    }

    public override void OnSet(object? data)
    {
        var count = data as int? ?? 0;
        (lbl1.Node.Active, lbl2.Node.Active) = (count > 0, count < 1);
        lbl1.SetMarkup(Localization.Get("320").Replace("-", "<color=#00A2F4FF><b>{0}</b></color>"), count);
    }

    public override void OnKeyBack()
    {
        if (IsManagerFree) ClickOk();
    }

    [Bindable]
    public void ClickOk()
    {
        Clocse();
        if (SceneManager.Instance.CurrentScene != Scenes.MergeSceneUI_3) SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }

    [Bindable]
    public void Clocse() => OnClose();
}
