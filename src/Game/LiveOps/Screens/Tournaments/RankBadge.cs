using Starlume.Engine;

namespace Starlume;

/// <summary>A tournament place on a disc whose colour tells its group.</summary>
public sealed class RankBadge : Component
{
    private const int LastOfTopTen = 10;

    public UiImage disc = null!;
    public UiText number = null!;

    /// <summary>Stands in for the number of a player without a place.</summary>
    public Node noPlace = null!;

    /// <summary>For the places 1, 2 and 3, the places up to 10, and all others.</summary>
    public Color[] colors = [];

    /// <summary>From 0: the places 1, 2 and 3, the places up to 10, and all others.</summary>
    public static int GroupOf(int place) =>
        place switch { >= 1 and <= RankRow.Medals => place - 1, > RankRow.Medals and <= LastOfTopTen => 3, _ => 4 };

    /// <param name="place">0 for none.</param>
    /// <param name="text">Replaces the number.</param>
    public void Show(int place, string? text = null)
    {
        disc.Color = colors[GroupOf(place)];
        number.Text = text ?? (place > 0 ? $"{place}" : "");
        noPlace.Active = number.Text.Length == 0;
    }
}
