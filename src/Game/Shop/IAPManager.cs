namespace Starlume;

/// <summary>Stub of the store: it sells nothing.</summary>
public sealed class IAPManager : MonoSingleton<IAPManager>
{
    public void InitEvent() { }
    public void Initialize(bool isStart) { }

    public string GetCurrentPriceItem(string productName) => "";
}
