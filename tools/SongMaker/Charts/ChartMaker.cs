using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Charts;

/// <summary>
/// Makes a song's chart from the melody that the player hears: picks the notes that become tiles, makes long notes
/// into holds and the score's marks into pairs, slides and big tiles, and lays them on the lanes.
/// </summary>
public static class ChartMaker
{
    public static Chart Make(Score score)
    {
        var tiles = new List<Tile>();
        foreach (var part in score.Parts.Where(part => part.Band.Layers.Any(layer => layer.Pattern == "melody")))
            tiles.AddRange(MakeTiles(score, part, tiles.Count > 0 ? tiles[^1] : null));
        if (score.Fact("hands", "2") == "1")
            tiles = [.. tiles.Where(tile => tile.Kind != TileKind.Companion).Select(tile => tile with { Pair = false })];
        SpreadPairs(tiles, OfSeconds(score.Fact("difficulty") switch { "0" => 3.6, "1" => 2.4, _ => 1.5 }));
        Shorten(tiles, score.Tile, breath: Math.Max(score.Tile / 2, OfSeconds(0.2)));
        tiles = [.. tiles.OrderBy(tile => tile.Tick).ThenBy(tile => tile.Kind == TileKind.Companion)];
        LaneChooser.Choose(tiles, score.Tile, quick: OfSeconds(0.36));
        return new Chart(score, tiles);

        // Hands do not grow faster: the liveliest phase counts.
        int OfSeconds(double seconds) => (int)(seconds * score.Phases.Max(phase => phase.Speed) * score.Tempo / 60 * Ticks.PerQuarter);
    }

    private static List<Tile> MakeTiles(Score score, Part part, Tile? before)
    {
        var candidates = new List<Tile>();
        foreach (var group in GroupNotes(part.Tune.Melody))
        {
            var notes = group.Select(note => note with { Tick = Place(note.Tick), Length = Place(note.End) - Place(note.Tick) }).ToList();
            var (first, length) = (notes[0], notes[^1].End - notes[0].Tick);
            if (notes.Count == 1)
                candidates.Add(new Tile(TileKind.Tap, first.Tick, first.Length, first.Pitch, first.Gesture == Gesture.Pair));
            else if (first.Gesture == Gesture.Slide)
                candidates.Add(new Tile(TileKind.Slide, first.Tick, length, first.Pitch,
                    Path: [.. notes.Skip(1).Select(note => new Step(note.Tick, note.Pitch))]));
            else
                candidates.Add(new Tile(TileKind.Big, first.Tick, length, first.Pitch,
                    Path: [.. notes.Select(note => new Step(note.Tick, note.Pitch))]));
        }
        var chosen = Choose(candidates, before, part.Gap - 2, score.Place(0), score.Bar);
        if (part.Companion)
            AddCompanions(chosen,
                part.Tune.Second.Select(note => note with { Tick = Place(note.Tick), Length = Place(note.End) - Place(note.Tick) }),
                score.Tile);
        return chosen;

        int Place(int tick) => score.Place(part.Start + tick);
    }

    private static IEnumerable<List<Note>> GroupNotes(IReadOnlyList<Note> notes)
    {
        for (var i = 0; i < notes.Count;)
        {
            var group = notes[i].Group == 0 ? [notes[i]] : notes.Skip(i).TakeWhile(note => note.Group == notes[i].Group).ToList();
            i += group.Count;
            yield return group;
        }
    }

    /// <summary>
    /// Of all ways to keep the tiles a gap apart, the one that holds the most weight: beats before off-beats,
    /// long notes before short ones, marked notes always.
    /// </summary>
    private static List<Tile> Choose(List<Tile> candidates, Tile? before, int gap, int leadIn, int bar)
    {
        var best = new double[candidates.Count + 1];
        var previous = new int[candidates.Count + 1];
        var taken = new bool[candidates.Count + 1];
        for (var i = 1; i <= candidates.Count; i++)
        {
            var tile = candidates[i - 1];
            var last = i - 1;
            while (last > 0 && tile.Tick - StartOfGap(candidates[last - 1]) < gap)
                last--;
            var free = before is null || tile.Tick - StartOfGap(before) >= gap;
            var weight = best[last] + Weight(tile);
            taken[i] = free && weight > best[i - 1];
            (best[i], previous[i]) = taken[i] ? (weight, last) : (best[i - 1], i - 1);
        }
        var chosen = new List<Tile>();
        for (var i = candidates.Count; i > 0; i = previous[i])
        {
            if (taken[i])
                chosen.Add(candidates[i - 1]);
        }
        chosen.Reverse();
        return chosen;

        // A slide or big tile keeps the thumb busy until its last note.
        static int StartOfGap(Tile tile) => tile.Path?[^1].Tick ?? tile.Tick;

        double Weight(Tile tile)
        {
            var place = (tile.Tick - leadIn) % bar;
            var beat = place == 0 ? 2.0 : place % Ticks.PerQuarter < 8 ? 1.6 : place % (Ticks.PerQuarter / 2) < 8 ? 1.2 : 1;
            return beat + Math.Min(1, tile.Length / (2.0 * Ticks.PerQuarter)) + (tile.Pair ? 3 : 0)
                + (tile.Path is { } path ? 3 * path.Count : 0);
        }
    }

    /// <summary>Leaves some time between the notes for both thumbs: they stay accents, and easy songs have fewer.</summary>
    private static void SpreadPairs(List<Tile> tiles, int gap)
    {
        var last = -gap;
        for (var i = 0; i < tiles.Count; i++)
        {
            if (!tiles[i].Pair)
                continue;
            if (tiles[i].Tick - last < gap)
                tiles[i] = tiles[i] with { Pair = false };
            else
                last = tiles[i].Tick;
        }
    }

    /// <summary>The second voice's long notes become holds; the melody's own notes above them are only tapped.</summary>
    private static void AddCompanions(List<Tile> tiles, IEnumerable<Note> second, int unit)
    {
        foreach (var note in second.Where(note => note.Length >= 4 * unit))
        {
            var inside = tiles.Where(tile => tile.End > note.Tick && tile.Tick < note.End).ToList();
            if (!inside.TrueForAll(tile => tile.Kind == TileKind.Tap) || inside.Count == 0)
                continue;
            foreach (var tile in inside)
                tiles[tiles.IndexOf(tile)] = tile with { Length = Math.Min(tile.Length, unit / 2), Pair = false };
            tiles.Add(new Tile(TileKind.Companion, note.Tick, note.Length, note.Pitch));
        }
    }

    /// <summary>Ends every tile in time for the next one, and tells holds from taps.</summary>
    /// <param name="breath">What a thumb needs to come off a hold and find the next tile.</param>
    private static void Shorten(List<Tile> tiles, int unit, int breath)
    {
        for (var i = 0; i < tiles.Count; i++)
        {
            var tile = tiles[i];
            if (tile.Kind == TileKind.Companion)
            {
                tiles[i] = tile with { Length = tile.Length - unit };
                continue;
            }
            var next = tiles.Skip(i + 1).FirstOrDefault(other => other.Kind != TileKind.Companion)?.Tick ?? int.MaxValue;
            var end = Math.Min(tile.End, next - breath);
            if (tile.Kind == TileKind.Slide)
                tile = tile with { Path = Bends(tile, end - unit / 2, unit) };
            tiles[i] = tile switch
            {
                { Kind: TileKind.Big } or { Kind: TileKind.Slide, Path.Count: > 0 } => tile with { Length = end - tile.Tick },
                _ when end - tile.Tick >= 2 * unit => tile with { Kind = TileKind.Hold, Length = end - tile.Tick, Path = null },
                _ => tile with { Kind = TileKind.Tap, Length = unit / 2, Path = null },
            };
        }
    }

    /// <summary>The notes at which a slide bends: a new pitch, a tile's height apart, and with time left for the next tile.</summary>
    private static List<Step> Bends(Tile slide, int end, int unit)
    {
        var bends = new List<Step>();
        var (tick, pitch) = (slide.Tick, slide.Pitch);
        foreach (var step in slide.Path!.Where(step => step.Tick <= end))
        {
            if (step.Tick - tick < unit || step.Pitch == pitch)
                continue;
            bends.Add(step);
            (tick, pitch) = (step.Tick, step.Pitch);
        }
        return bends;
    }
}
