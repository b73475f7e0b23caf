using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Music.QVN;

/// <summary>How far a change of a record's field spreads in its tree of spans.</summary>
public enum ConsistentType { AllTrace, Children, Parent }

/// <summary>Marks a field of <see cref="TraceData"/> that stays equal across a tree of spans.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ConsistentValueAttribute(ConsistentType type) : Attribute
{
    public ConsistentType Type => type;
}

/// <summary>The sampling decision, and the spreading of it and of the other consistent fields.</summary>
public sealed partial class Activity
{
    private const int MaxStepsUp = 50;

    private static readonly Dictionary<string, (ConsistentType Type, FieldInfo Field)> ConsistentFields = typeof(TraceData).GetFields()
        .Where(field => field.IsDefined(typeof(ConsistentValueAttribute)))
        .ToDictionary(field => field.Name, field => (field.GetCustomAttribute<ConsistentValueAttribute>()!.Type, field));

    /// <summary>Whether the id is among the one in <paramref name="sampleRate"/> that are kept. A rate of 0 keeps none.</summary>
    public static bool PreSampling(int sampleRate, string id) =>
        sampleRate != 0
        && BitConverter.ToUInt32(SHA256.HashData(Encoding.UTF8.GetBytes(id))) <= unchecked((uint)(4294967294L / sampleRate));

    /// <summary>Copies what a child inherits from its parent's record.</summary>
    public static void ConsistentAll(TraceData parent, TraceData child)
    {
        foreach (var (type, field) in ConsistentFields.Values)
            if (type != ConsistentType.Parent) field.SetValue(child, field.GetValue(parent));
    }

    /// <summary>Spreads the field's value from the record as far as its <see cref="ConsistentValueAttribute"/> says.</summary>
    public static void ConsistentValue(TraceData record, string fieldName)
    {
        if (!ConsistentFields.TryGetValue(fieldName, out var entry))
        {
            QVNDebug.Warning("Cannot found field: " + fieldName);
            return;
        }

        if (record.Activity is not { } source) return;
        var targets = entry.Type switch
        {
            ConsistentType.Parent => source.Ancestors().Take(MaxStepsUp),
            ConsistentType.Children => source.Subtree(),
            _ => source.Ancestors().Take(MaxStepsUp).LastOrDefault(source).Subtree(),
        };
        var value = entry.Field.GetValue(record);
        foreach (var span in targets) entry.Field.SetValue(span.Trace, value);
    }

    /// <summary>Decides locally whether the trace is sampled, until the server has said so.</summary>
    public Activity PresamplingWithValue(int samplingValue) => Sample(this, PreSampling(samplingValue, TraceId), samplingValue);

    /// <summary>Applies the server's decision and returns the root span.</summary>
    public Activity SetRootSampling(bool samplingStatus, int samplingValue) =>
        Sample(Ancestors().LastOrDefault(this), samplingStatus, samplingValue);

    private Activity Sample(Activity target, bool status, int value)
    {
        target.Trace.samplingValue = value;
        target.Trace.samplingStatus = status;
        ConsistentValue(Trace, nameof(TraceData.samplingValue));
        ConsistentValue(Trace, nameof(TraceData.samplingStatus));
        return target;
    }
}
