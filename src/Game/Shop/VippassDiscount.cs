using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the discount on the VIP pass: holds its two flags.</summary>
public sealed class VippassDiscount : Component
{
    public bool ActivePopUp { get; set; }
    public bool CanShow { get; set; }
}
