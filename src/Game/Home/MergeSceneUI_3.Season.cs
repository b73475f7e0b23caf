/*
 * Dresses the home for a live event and starts its first music. Decorate runs at each OnEnable,
 * and DressForEvent again when the party status changes, so the same method has to put the
 * decoration on and take it off. PlaySongOfTheDay runs beside them as a routine, outside kid mode
 * only.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

// What the day brings: the decoration of a live event, snow, and the menu's first music.
public sealed partial class MergeSceneUI_3
{
    public UiImage background = null!;
    public UiImage bottomImg = null!;
    public Node vfxParent = null!;
    public Node? snowParticle;

    /// <summary>
    /// Null until an event first dresses the home. It is filled once, as a later reading could
    /// return an event's colour.
    /// </summary>
    private Color? _plainBar;

    private void Decorate()
    {
        snowParticle.IfAlive()?.Active = ConfigManager.Instance.configsFrb.showXmasSnow2;
        DressForEvent();
    }

    /// <summary>An event can begin or end behind the open home, at midnight or with a change to kid mode.</summary>
    private void DressForEvent()
    {
        var feature = PartyListener.CurrentMainMenuFeature;
        // With no event now and none before, there is nothing to undo.
        if (feature == null && _plainBar == null) return;
        if (!string.IsNullOrWhiteSpace(feature?.sceneVfxBundle))
            Resources2.Load_AssetBundle(feature.sceneVfxBundle, WhileEnabled<Template>(ShowEffect));
        else foreach (var effect in vfxParent.Children) effect.Destroy();
        var hasPicture = !string.IsNullOrWhiteSpace(feature?.backgroundUrl);
        var picture = PictureView.On(background);
        picture.defaultSprite ??= background.Sprite;
        picture.Show(hasPicture ? feature!.backgroundUrl : null);
        _plainBar ??= bottomImg.Color;
        bottomImg.Color = hasPicture ? PartyListener.HextoColor(feature!.colorHexCode) : _plainBar.Value;
    }

    private void ShowEffect(Template effect)
    {
        // Several loads can be under way after repeated calls; the first to arrive is built and
        // later ones find the parent taken.
        if (vfxParent.Children.Count == 0) effect.Build(vfxParent).Scale = new(1);
    }

    private static IEnumerator PlaySongOfTheDay()
    {
        if (PopupSessionController.firstOpenSongList) yield break;
        var session = GlobalService.Instance;
        yield return Wait.Until(() => session.songOfTheDayID != null);
        var wait = new ReusableWait();
        while (!IsSurveyDone) yield return wait.Seconds(0.5);
        var audio = AudioEffectManager.Instance;
        if (Device.IsOnline && ConfigManager.Instance.configsFrb.showXmasIntro)
        {
            audio.KillDelayBG();
            audio.PlaySoundIntro();
            yield break;
        }

        // Reached when the device is offline or the intro is switched off. An ID without a
        // matching song starts nothing here.
        audio.SetInIntro(false);
        if (session.songOfTheDayID is { } today && session.GetSongByQvnID(today.QvnId) is { } song) audio.PlayBGwithCache(song);
    }
}
