/*
 * Puts bonus boxes on notes and hands notes to the friend display. ActiveBonusBoxEvent must run
 * first, as it draws the note indexes that ProgressRandomBonusBox compares with the notes it is
 * given. When an index is reached, the prefab is copied, set up with the note's own data and made
 * to follow that note.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What rides on the notes: three boxes with diamonds in a game, and the pictures of friends about to be passed.</summary>
public partial class InGameUIControllerSyncOp3
{
    private const int BoxesInGame = 3;

    public NoteBonus? noteBonus;

    private readonly List<NoteBonus> listBonusTiles = new(8);
    private readonly List<int> cacheIndexRandom = new(BoxesInGame);
    private bool isActiveBonusBox;
    private int boxSpawnwed;

    /// <summary>Chooses the notes of the boxes: one before the third star, and one before each of the first two crowns.</summary>
    public void ActiveBonusBoxEvent()
    {
        boxSpawnwed = 0;
        cacheIndexRandom.Clear();
        isActiveBonusBox = ConfigManager.Instance.configsFrb.isActiveBoxEvent;
        if (!isActiveBonusBox) return;
        var stars = Data.PointToNextStart;
        for (int i = 0, from = 0; i < BoxesInGame; i++)
        {
            var to = stars[3 + i];
            // With stars[3] to stars[5] at 40, 70 and 100, the draws start from 0, 40 and 70. If a
            // bound does not lie above the one before, from + 1 keeps the range from being empty.
            cacheIndexRandom.Add(Rand.Range(from, Math.Max(from + 1, to)));
            from = to;
        }
    }

    public void ProgressRandomBonusBox(NoteBase note, Vector2 spawnPos)
    {
        // Only the next box is compared, and >= still catches an index that was passed over. With
        // the event off the list is empty and the lookup would fail, so call this only while
        // isActiveBonusBox is set.
        if (boxSpawnwed < BoxesInGame && note.GlobalIndex >= cacheIndexRandom[boxSpawnwed])
        {
            // Counted before the copy is made, so a missing prefab still uses up this box's turn.
            boxSpawnwed++;
            CreateBox(note, spawnPos);
        }

        isActiveBonusBox = boxSpawnwed < BoxesInGame;
    }

    public void CreateBox(NoteBase note, Vector2 spawnPos)
    {
        var box = CreateBonusTile(NoteBonus.BonusType.Diamond);
        if (!box.Alive()) return;
        box.Setup(note.data, spawnPos, note.coffLoop, note.tileIndex, note.indexColumn, _isSilentNote: true);
        box.Follow(note);
        listBonusTiles.Add(box);
    }

    public NoteBonus? CreateBonusTile(NoteBonus.BonusType type)
    {
        if (!noteBonus.Alive()) return null;
        var box = noteBonus.Node.Copy(lineRoot).Need<NoteBonus>();
        box.Node.Name = "bonus";
        box.bonusType = type;
        return box;
    }

    /// <param name="pos">In the world.</param>
    public void PlayAnimGetBoxEvent(Vector2 pos) => eventBox.IfAlive()?.PlayAnimation(noteCamera.WorldToScreen(pos));

    public void CanAddAvatarToNextNotes(NoteBase notesCheck)
    {
        if (ShowsFriends && notesCheck is not NoteMultiSyncOp3) friendPoint!.GetFriendToShow(notesCheck);
    }

    public void UpdateNewPointInProgressShowFriend()
    {
        if (ShowsFriends) friendPoint!.UpdateProgress();
    }

    /// <summary>
    /// The callers' friendPoint! relies on the check made here.
    /// </summary>
    private bool ShowsFriends => friendPoint.Alive() && !IsOnline && !StarlumeGameplayData.IsChallengeMode();
}
