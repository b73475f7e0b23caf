using System.Reflection;

namespace Zelltone.Tindra;

/// <summary>Base of the hints for authoring tools. The running game never reads them.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class PropertyAttribute : Attribute;

/// <summary>The range of a number, given as constants or as the names of members that compute it.</summary>
public sealed class DynamicRangeAttribute(float min = 0, float max = 0) : PropertyAttribute
{
    public float min = min;
    public float max = max;
    public string? getMin;
    public string? getMax;
    public string? lowerBound;
    public string? upperBound;
}

/// <summary>The value is shown but not edited.</summary>
public sealed class ReadOnlyAttribute : PropertyAttribute;

/// <summary>The choices for a text. A single argument names the member that lists them.</summary>
public sealed class TextDropDownAttribute(params string[] options) : PropertyAttribute
{
    public string[]? options = options.Length == 1 ? null : options;
    public string? getOptionsFunc = options.Length == 1 ? options[0] : null;
}

/// <summary>The methods to call before and after the value is edited.</summary>
public sealed class WatchValueAttribute : PropertyAttribute
{
    public string? beforeChange;
    public string? afterChange;
}

/// <summary>Names the components that a component is meant to be attached to, and its set-up method.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field)]
public sealed class AttachToAttribute(params Type[] destinations) : Attribute
{
    public Type[] destinations = destinations;
    public string label = "is On";
    public string? onAttached;
}

/// <summary>One destination of an <see cref="AttachToAttribute"/>, with the set-up method resolved.</summary>
public sealed class AttachInfo(Type victimType, string label, Type attacherType, string? methodName)
{
    public const BindingFlags FLAGS = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;

    public readonly Type victimType = victimType;
    public readonly string label = label;
    public readonly Type attacherType = attacherType;
    public readonly MethodInfo? onAttached = string.IsNullOrWhiteSpace(methodName) ? null : attacherType.GetMethod(methodName, FLAGS);
}
