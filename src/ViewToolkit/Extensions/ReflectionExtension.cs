/*
 * Reads, writes and invokes members through a textual path. SplitInfo.Create cuts off the last
 * step and resolves the front half with GetDeepValue, which calls Create again, so the recursion
 * shortens the path from its end until the empty path returns the root object. The public methods
 * then apply the last step to the owner that was found, either as a list index or as a member. A
 * path that breaks on the way yields SplitInfo.Nullable, whose null fields turn reads into null
 * and writes into nothing.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Zelltone.Tindra;

/// <summary>Reaches members by a path such as "player.songs.Array.data[2]". The empty path is the object itself.</summary>
public static partial class ReflectionExtension
{
    public const BindingFlags FLAGS = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    /// <summary>
    /// Anchored at the end so that only the last index is cut off: "player.songs.Array.data[2]"
    /// leaves "player.songs" and the index 2.
    /// </summary>
    public const string ArrayRegex = @"\.Array\.data\[(\d+)\]$";
    public const string EmptyPath = "";

    /// <summary>The value at the path; null if the path does not resolve.</summary>
    public static object? GetDeepValue(this object? target, string path)
    {
        // The empty path also ends the recursion through SplitInfo.Create.
        if (target == null || string.IsNullOrEmpty(path)) return target;
        var split = SplitInfo.Create(target, path);
        // An owner that is no IList gives null, but an index outside the list throws.
        return split.isArray ? split.nestedArray?[split.index] : GetValue(split.nestedObject, split.lastMemberInfo);
    }

    /// <summary>
    /// An unresolved path changes nothing, because both the list and the member are then null.
    /// </summary>
    public static void SetDeepValue(this object target, string path, object? value)
    {
        var split = SplitInfo.Create(target, path);
        if (split.nestedArray != null) split.nestedArray[split.index] = value;
        else SetValue(split.nestedObject, split.lastMemberInfo, value);
    }

    /// <summary>Calls the method at the path without arguments; does nothing for other members.</summary>
    public static void InvokeDeep(this object target, string path)
    {
        if (SplitInfo.Create(target, path) is { lastMemberInfo: MethodInfo method } split) method.Invoke(split.nestedObject, null);
    }

    /// <summary>
    /// Steps before the last must have a non-null value; the last member only has to exist. An
    /// element index is not compared with the length of the list.
    /// </summary>
    public static bool IsMemberPathCorrect(this object target, string path) =>
        string.IsNullOrEmpty(path) || !SplitInfo.Create(target, path).isInvalid;

    internal static object? GetValue(object? owner, MemberInfo? member) => member switch
    {
        PropertyInfo property => property.GetValue(owner),
        MethodInfo method => method.Invoke(owner, null),
        FieldInfo field => field.GetValue(owner),
        _ => null,
    };

    /// <summary>
    /// A method is called with the value as its single argument, so a path can end in a setter
    /// method.
    /// </summary>
    internal static void SetValue(object? owner, MemberInfo? member, object? value)
    {
        if (member is PropertyInfo property) property.SetValue(owner, value);
        else if (member is FieldInfo field) field.SetValue(owner, value);
        else if (member is MethodInfo method) method.Invoke(owner, [value]);
    }

    /// <summary>
    /// Climbs the base types itself because reflection does not report private members of a base
    /// class on the derived type. The most derived match wins.
    /// </summary>
    private static MemberInfo? GetMemberInfoRecursive(Type? type, string name, BindingFlags flags = FLAGS) =>
        type == null ? null : type.GetMember(name, flags).FirstOrDefault() ?? GetMemberInfoRecursive(type.BaseType, name, flags);

    [GeneratedRegex(ArrayRegex)]
    private static partial Regex ElementSuffix();

    /// <summary>A path cut before its last step, and what both halves resolve to.</summary>
    public readonly record struct SplitInfo(
        object? target = null, string? memberPath = null, object? nestedObject = null, IList? nestedArray = null, bool isArray = false,
        string? first = null, string? last = null, MemberInfo? lastMemberInfo = null, int index = 0, bool isInvalid = false)
    {
        public static readonly SplitInfo Nullable = new(isInvalid: true);

        public static SplitInfo Create(object target, string path)
        {
            var split = Split(path);
            // A null owner makes the path invalid, since there is no object whose type could be
            // searched for the next step.
            if (split.isInvalid || target.GetDeepValue(split.first!) is not { } nested) return Nullable;
            split = split with { target = target, memberPath = path, nestedObject = nested };
            if (split.isArray) return split with { nestedArray = nested as IList };
            return GetMemberInfoRecursive(nested.GetType(), split.last!) is { } member ? split with { lastMemberInfo = member } : Nullable;
        }

        public override string ToString() =>
            $"SplitInfo: {isInvalid} - {target} - {memberPath} - {first} - {last} - {nestedObject} - {lastMemberInfo} ";

        /// <summary>
        /// Works on the text alone. "a.b.c" becomes "a.b" and "c"; without a dot, LastIndexOf gives
        /// -1, so the first half is empty and the whole path is the last step.
        /// </summary>
        private static SplitInfo Split(string path)
        {
            if (path.EndsWith(']'))
            {
                var match = ElementSuffix().Match(path);
                // If the pattern does not match, the group is empty and parsing fails, as it does
                // for a number too large for an int.
                return int.TryParse(match.Groups[1].Value, out var element)
                    ? new SplitInfo(isArray: true, first: path[..match.Index], index: element)
                    : Nullable;
            }

            var dot = path.LastIndexOf('.');
            return new SplitInfo(first: dot < 0 ? EmptyPath : path[..dot], last: path[(dot + 1)..]);
        }
    }
}
