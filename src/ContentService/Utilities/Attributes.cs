namespace Music.QVN;

/// <summary>Marks a setting that a newer one replaces. It has no effect at run time.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DeprecatedAttribute(bool enableContent = true) : Attribute
{
    public bool EnableContent => enableContent;
}

/// <summary>Marks a setting that tools show but do not edit. It has no effect at run time.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReadOnlyAttribute : Attribute;
