using Starlume.Engine;

namespace Starlume;

/// <summary>The free continues that the player has won. Without any it is not seen.</summary>
public sealed class HeartGroup : Component
{
    public UiNumber countHeart = null!;

    /// <summary>Copied, beside itself, for a row of hearts.</summary>
    public ReviveHeart _reviveHeartPrefab = null!;

    private readonly List<ReviveHeart> _hearts = [];

    public IReadOnlyList<ReviveHeart> Hearts => _hearts;

    /// <summary>Shows a row of full hearts.</summary>
    public void SetMax(int value)
    {
        foreach (var heart in _hearts) heart.Node.Destroy();
        _hearts.Clear();
        for (var i = 0; i < value; i++)
        {
            var heart = _reviveHeartPrefab.Node.Copy(_reviveHeartPrefab.Node.Parent).Need<ReviveHeart>();
            heart.Node.Active = true;
            heart.IsActive = true;
            _hearts.Add(heart);
        }
    }

    /// <summary>The row empties from the left.</summary>
    public void SetValue(int value)
    {
        countHeart.Value = value;
        Node.Active = value > 0;
        for (var i = 0; i < _hearts.Count; i++) _hearts[i].IsActive = i >= _hearts.Count - value;
    }
}

/// <summary>One free continue, full or spent.</summary>
public sealed class ReviveHeart : Component
{
    public UiStates _state = null!;

    public bool IsActive
    {
        get => _state.Index == 1;
        set => _state.Set(value ? 1 : 0);
    }
}
