using Starlume.Engine;

namespace Starlume;

/// <summary>A counter in the top bar: it counts up or down to the player's balance when that changes.</summary>
public abstract class CurrencyTopbar : Component
{
    private const float CountSeconds = 1;

    public UiNumber label = null!;

    public int CurrentValue { get; private set; } = -1;

    protected abstract MessageBusType Changed { get; }
    protected abstract float Delay { get; }
    protected abstract int Balance { get; }

    public override void OnEnable()
    {
        label.Value = CurrentValue = Balance;
        this.Listen(Changed, Count);
        this.Listen(MessageBusType.UserDataChanged, Reread);
    }

    public override void OnDisable() => Tween.Kill(this);

    private void Count(Message message)
    {
        if (message.data is ChangedData change) Count(change.OldData, change.NewData);
    }

    private void Reread(Message message) => Count(CurrentValue, Balance);

    private void Count(int from, int to)
    {
        if (from == to) return;
        CurrentValue = to;
        AudioEffectManager.Instance.PlayRubyEffect();
        Node.Scale = new(1.12f);
        Node.ScaleTo(1, 0.25f);
        Tween.Kill(this);
        Tween.Between(this, from, to, CountSeconds, value => label.Value = (long)MathF.Round(value)).Delay(Delay);
    }
}

public sealed class CoinTopbar : CurrencyTopbar
{
    protected override MessageBusType Changed => MessageBusType.CoinChanged;
    protected override float Delay => 0.2f;
    protected override int Balance => PlayerDataService.Instance.GetCoin();
}

public sealed class DiamondTopbar : CurrencyTopbar
{
    protected override MessageBusType Changed => MessageBusType.DiamondChanged;
    protected override float Delay => 0.5f;
    protected override int Balance => PlayerDataService.Instance.GetRuby();
}
