using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Gives notes their lanes as they are placed. Few keep that of the chart: tiles that follow each other change between the
/// even and the odd lanes, and the two of a pair stand two lanes apart. Where a note must keep its lane, the tiles just before
/// it return to theirs, with which the chart was made to fit.
/// </summary>
internal sealed class LaneChooser(GamePlayCore game)
{
    /// <summary>Tiles that follow each other within this share of a tile's length must not share a lane.</summary>
    private const float Near = 0.75f;

    private int previous = -1;

    // The last lanes of the two voices of a companion phase
    private int mainVoice = -1;
    private int supportVoice = -1;

    public static int Partner(int lane) => MidiGeneratorNew.GetIndexOfCouple(lane);

    /// <summary>The other lane of the same half of the board.</summary>
    public static int Neighbour(int lane) => lane ^ 1;

    public void Reset() => previous = mainVoice = supportVoice = -1;

    /// <param name="partner">The second note of a pair.</param>
    /// <param name="before">The last tile on the board.</param>
    /// <param name="next">The note that follows.</param>
    public (int Lane, int PartnersLane) Choose(NoteData note, NoteData? partner, TileBase? before, NoteData? next)
    {
        if (note.forceLanePos) return (Keep(note, isPair: partner != null), partner?.laneIndex ?? 0);
        var lane = Pick(note, before, next);
        return (lane, Partner(lane));
    }

    /// <summary>Gives a placed tile a lane after the one that now precedes it. Lanes that the chart forces stay.</summary>
    public void ChooseAgain(TileBase tile, TileBase before)
    {
        var note = tile.noteData;
        previous = before.lane;
        var lane = note.forceLanePos || tile is BigTile ? tile.lane
            : tile.dual_tile is { } partner && partner.globalIndex < tile.globalIndex ? Partner(partner.lane)
            : Pick(note, tile is SlideTile && !tile.dual_tile.Alive() ? null : before, null);
        if (lane != tile.lane) Move(tile, lane);
        previous = lane;
    }

    private int Keep(NoteData note, bool isPair)
    {
        var lane = note.laneIndex;
        if (note.inCompanionPhase && !isPair)
        {
            if (IsSupport(note)) supportVoice = lane;
            else mainVoice = lane;
            return lane;
        }

        mainVoice = supportVoice = -1;
        if (lane == previous) ReturnTilesBefore(note, lane);
        return previous = lane;
    }

    private int Pick(NoteData note, TileBase? before, NoteData? next)
    {
        if (note.type == NoteDataType.Big_Tile) return previous = note.laneIndex;
        if (!before.Alive())
        {
            if (!note.inCompanionPhase) return previous = Rand.Range(0, GamePlayCore.MAX_LANE);
            return previous = IsSupport(note) ? supportVoice = 0 : mainVoice = Either(2, 3);
        }

        if (next is { forceLanePos: true } && IsNear(note, next))
        {
            var lane = TilePlacer.IsDual(next) && IsSameSide(next.laneIndex, note.laneIndex) ? (next.laneIndex + 1) % GamePlayCore.MAX_LANE
                : note.laneIndex;
            ReturnTilesBefore(note, lane);
            return lane;
        }

        if (note.inCompanionPhase)
        {
            if (before.noteData.inCompanionPhase && next != null && IsSupport(next) && supportVoice >= 0)
                return TakeAsMain(note, supportVoice >= 2 ? 2 : 1);
            return CheckLaneForCompanion(note, TilePlacer.IsDual(before.noteData));
        }

        if (before.noteData.inCompanionPhase)
        {
            previous = supportVoice == 0 ? (mainVoice == 2 ? 3 : 2) : mainVoice == 0 ? 1 : 0;
            mainVoice = supportVoice = -1;
            return previous;
        }

        if (before.noteData.type is NoteDataType.Slide or NoteDataType.Dual_Slide)
        {
            var end = before.GetCorrectEndLane();
            return previous = TilePlacer.IsDual(before.noteData) || TilePlacer.IsDual(note)
                ? (end + 1) % GamePlayCore.MAX_LANE
                : Rand.Range(0, 2) + (end < 2 ? 2 : 0);
        }

        return previous = previous < 0 ? 0 : Rand.Range(0, 2) * 2 + (previous + 1) % 2;
    }

    /// <summary>The support voice takes an edge of the board, and the main voice alternates in the other half.</summary>
    private int CheckLaneForCompanion(NoteData note, bool isAfterPair)
    {
        if (!IsSupport(note)) return TakeAsMain(note, MainLane(isAfterPair));
        var lane = mainVoice >= 0 ? (mainVoice < 2 ? 3 : 0)
            : isAfterPair ? (previous is 0 or 2 ? 3 : 0)
            : previous switch { 0 => 3, 3 => 0, _ => Either(0, 3) };
        supportVoice = EndLane(note, lane);
        return lane;
    }

    private int MainLane(bool isAfterPair)
    {
        var followsPair = mainVoice < 0 && isAfterPair;
        var last = mainVoice < 0 ? previous : mainVoice;
        return supportVoice switch
        {
            < 0 when mainVoice >= 0 => Neighbour(mainVoice),
            < 0 when followsPair => last switch { 0 or 2 => 1, 1 or 3 => 2, _ => 0 },
            < 0 => last switch { 0 => 1, 1 or 2 => Either(0, 3), 3 => 2, _ => 0 },
            >= 2 when followsPair => last is 0 or 2 ? 1 : 0,
            >= 2 => last switch { 0 => 1, 2 or 3 => Either(0, 1), _ => 0 },
            _ when followsPair => last switch { 0 or 2 => 3, 1 or 3 => 2, _ => 0 },
            _ => last switch { 0 or 1 => Either(2, 3), 2 => 3, 3 => 2, _ => 0 },
        };
    }

    private int TakeAsMain(NoteData note, int lane)
    {
        mainVoice = EndLane(note, lane);
        return lane;
    }

    private static int EndLane(NoteData note, int lane) => note.type == NoteDataType.Slide ? Neighbour(lane) : lane;

    private static int Either(int one, int other) => Rand.Range(0, 2) == 0 ? one : other;

    public static bool IsSupport(NoteData note) => note is { inCompanionPhase: true, nodeID: < AMidiParser.NOTE_MAIN };

    /// <summary>Puts the tiles before a note back to their lanes in the chart, as long as each would collide with the next.</summary>
    private void ReturnTilesBefore(NoteData note, int lane)
    {
        var visible = game.top.WorldPosition.Y;
        for (var i = game.activeTiles.Count - 1; i >= 0; i--)
        {
            var tile = game.activeTiles[i];
            var (own, end) = (tile.noteData, tile.GetCorrectEndLane());
            var gap = note.midiTimeOn - own.midiTimeOn - own.midiDuration;
            if (own.forceLanePos || gap > Near * MidiGeneratorNew.tickPerTile || tile.Node.WorldPosition.Y < visible) return;
            if (IsSupport(note) && own.inCompanionPhase) continue;
            var isPair = TilePlacer.IsDual(own);
            if (isPair || TilePlacer.IsDual(note) ? !IsSameSide(end, lane) : end != lane) return;
            (note, lane) = (own, own.laneIndex);
            Move(tile, lane);
            if (isPair && i > 0) Move(game.activeTiles[--i], Partner(lane));
        }
    }

    private void Move(TileBase tile, int lane) => tile.UpdateLanePos(lane, game.LaneX(lane));

    private static bool IsNear(NoteData note, NoteData next) =>
        next.midiTimeOn - note.midiTimeOn - note.midiDuration < Near * MidiGeneratorNew.tickPerTile;

    private static bool IsSameSide(int a, int b) => a % 2 == b % 2;
}
