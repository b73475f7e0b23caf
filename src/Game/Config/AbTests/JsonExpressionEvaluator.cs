/*
 * Evaluates a JSON condition recursively. IsMatch takes the first member of an object and hands it
 * to GetResult, which resolves the logical operators by calling IsMatch again and treats other
 * names as comparisons. GetValue supplies the player's side of a comparison and Number the limit.
 * Nothing is cached, so each call sees the current state.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Starlume;
using Starlume.Engine;

namespace kesso.JsonExpression;

/// <summary>
/// Conditions on the player's state, written as JSON, such as {"$and": [{"$vip_type": "free"}, {"$lt": {"me_start": 10}}]}.
/// Variables are "$daydiff", an A/B option "$ab.AB_NAME", or the name of a counted analytics event. Of each object only the
/// first member counts. A condition that does not follow these rules ends in a JsonException.
/// </summary>
public static class JsonExpressionEvaluator
{
    public const string AbPrefix = "$ab.";
    public const string VipTypeSymbol = "$vip_type";
    public const string DaydiffSymbol = "$daydiff";
    public static readonly string[] LogicOpPrefix = ["$ge", "$gt", "$le", "$lt"];

    public static bool IsMatch(string condition) => IsMatch(JsonTree.Parse(condition));

    /// <summary>
    /// Null, an empty object, an empty list and a bare value all match, so a missing condition
    /// excludes nobody.
    /// </summary>
    public static bool IsMatch(JsonNode? condition) => condition switch
    {
        JsonObject { Count: > 0 } members => GetResult(members.GetAt(0)),
        JsonArray { Count: > 0 } => throw Misformed("a condition"),
        _ => true,
    };

    /// <summary>
    /// Evaluation stops at the first deciding entry, so a malformed one after it goes unnoticed. An
    /// empty "$and" is true, an empty "$or" false.
    /// </summary>
    public static bool GetResult(KeyValuePair<string, JsonNode?> member) => member.Key switch
    {
        "$not" => !IsMatch(member.Value),
        "$and" => List(member.Value).All(IsMatch),
        "$or" => List(member.Value).Any(IsMatch),
        _ => GetResult(member.Key, member.Value),
    };

    public static bool GetResult(string name, JsonNode? value)
    {
        if (name == VipTypeSymbol)
            return IsVipOfType(value is JsonValue text && text.TryGetValue(out string? type) ? type : "");
        // A name that is no comparison operator asks for exact equality: {"$daydiff": 3} holds
        // only at the value 3.
        if (!LogicOpPrefix.Contains(name))
            return GetValue(name) == Number(value);
        // For {"$lt": {"me_start": 10}} the variable is me_start and the limit 10; a value of 9
        // gives a negative order, hence true.
        var (variable, limit) = value is JsonObject { Count: > 0 } comparison ? comparison.GetAt(0) : throw Misformed("a comparison");
        var order = GetValue(variable).CompareTo(Number(limit));
        return name switch
        {
            "$ge" => order >= 0,
            "$gt" => order > 0,
            "$le" => order <= 0,
            _ => order < 0,
        };
    }

    public static float GetValue(string variable)
    {
        if (variable == DaydiffSymbol)
            return PlayerDataService.Instance.install_day_0h;
        // The helper's result is lowered by one before it is compared, so 4 counts as 3.
        if (!variable.StartsWith(AbPrefix, StringComparison.Ordinal))
            return AnalyticsHelper.GetAccumulatedCount(variable, 1) - 1;
        // An unknown test name gives -1, just like a test that the player is not in.
        return Enum.TryParse(variable[AbPrefix.Length..], out ABName test) ? AbtestController.Instance.GetOptionAb(test) : -1;
    }

    private static bool IsVipOfType(string type)
    {
        var player = PlayerDataService.Instance;
        // A player with neither a subscription nor the VIP pass matches no type.
        return type switch
        {
            "iap" => player.currentVipSubscription > 0,
            "free" => player.currentVipSubscription == 0 && player.GetVipPass(),
            _ => false,
        };
    }

    private static JsonArray List(JsonNode? value) => value as JsonArray ?? throw Misformed("a list");

    /// <summary>
    /// Going through the text lets a quoted "10" count as 10, with a point as decimal separator
    /// under any device language.
    /// </summary>
    private static float Number(JsonNode? value) =>
        value is JsonValue && float.TryParse(value.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw Misformed("a number");

    private static JsonException Misformed(string expected) => new($"The condition lacks {expected}.");
}
