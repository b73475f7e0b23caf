/*
 * Maps analytics events to table rows through reflection: a subclass stands for a table, and its
 * public instance fields are the columns. OrganizedEvents finds the subclasses and indexes them by
 * EventName. FromJson looks up the class for a name, copies matching parameters into the song
 * fields and keeps the rest as JSON in otherParamsJson. The SQL helpers and GetAllFieldValues walk
 * the same fields in the same order, so that names and values line up.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>An event that has no table of its own.</summary>
public sealed record OtherEventEntity(string name, string paramsJson);

/// <summary>An "organized" event: one with a table of its own, whose columns are these fields. Each subclass names one.</summary>
public abstract class BaseEventEntity
{
    /// <summary>
    /// A public instance field added here becomes a column for every subclass. It has to be a
    /// string, because FromJson assigns text to it and the column is created as TEXT.
    /// </summary>
    public string song_id = "";
    public string song_qvn_id = "";
    public string song_name = "";
    public string song_mode = "";
    public string song_unlock_type = "";
    public string song_play_type = "";
    public string location = "";

    /// <summary>The remaining parameters, as a JSON object.</summary>
    public string otherParamsJson = "";

    /// <summary>
    /// Built once, at first use. Two subclasses with the same EventName would make ToDictionary
    /// throw.
    /// </summary>
    public static Dictionary<string, Type> OrganizedEvents =>
        field ??= GetAllSubclassesOf(typeof(BaseEventEntity)).ToDictionary(GetEventName);

    public abstract string EventName { get; }

    public static bool IsOrganizedEvent(string name) => OrganizedEvents.ContainsKey(name);
    public static string GetEventName(Type type) => CreateInstance(type).EventName;
    /// <summary>
    /// Needs a public parameterless constructor on the type. GetEventName relies on this too, as
    /// the name can only be read from an instance.
    /// </summary>
    public static BaseEventEntity CreateInstance(Type type) => (BaseEventEntity)Activator.CreateInstance(type)!;

    /// <summary>
    /// Searches only the assembly of the parent, so a subclass declared in another one is not
    /// found. Indirect subclasses count, abstract ones do not.
    /// </summary>
    public static IEnumerable<Type> GetAllSubclassesOf(Type parent) =>
        parent.Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(parent));

    /// <summary>Numbers become their decimal text. Without parameters the song columns stay empty.</summary>
    public static BaseEventEntity FromJson(string eventName, string json)
    {
        // Throws for a name without a table, so callers need to check IsOrganizedEvent first.
        var entity = CreateInstance(OrganizedEvents[eventName]);
        var members = Parse(json);
        // A missing or null member gives an empty string. From {"song_id":7,"score":1} the entity
        // gets song_id "7", and score goes to otherParamsJson.
        foreach (var column in entity.SongFields()) column.SetValue(entity, members[column.Name]?.ToString() ?? "");
        entity.otherParamsJson = GetOtherFieldsJson(json, entity);
        return entity;
    }

    /// <summary>The object without the members that have a column.</summary>
    public static string GetOtherFieldsJson(string json, BaseEventEntity entity)
    {
        // Parsed into an object of its own, so that removing members does not disturb the one
        // FromJson reads.
        var members = Parse(json);
        foreach (var column in entity.SongFields()) members.Remove(column.Name);
        return JsonMapper.General.Write(members);
    }

    public static IEnumerable<string> GetAllFieldsName(BaseEventEntity entity) => entity.GetAllClassFields().Select(column => column.Name);
    public static string AllFieldsToSqlString(BaseEventEntity entity) => string.Join(", ", GetAllFieldsName(entity));

    /// <summary>
    /// Gives the column part of a table definition, as in "song_id TEXT, song_qvn_id TEXT", and so
    /// on through otherParamsJson.
    /// </summary>
    public static string AllCreateFieldsToSqlString(BaseEventEntity entity) =>
        string.Join(", ", GetAllFieldsName(entity).Select(name => name + " TEXT"));

    public string GetEventName() => EventName;

    /// <summary>In declaration order.</summary>
    public IEnumerable<FieldInfo> GetAllClassFields() =>
        GetType().GetFields(BindingFlags.Instance | BindingFlags.Public).OrderBy(column => column.MetadataToken);

    /// <summary>
    /// Uses the order of GetAllFieldsName, so the values can be paired by position with the names
    /// in AllFieldsToSqlString.
    /// </summary>
    public IEnumerable<object?> GetAllFieldValues() => GetAllClassFields().Select(column => column.GetValue(this));

    /// <summary>
    /// Empty text, or JSON that is not an object, such as an array, counts as no parameters.
    /// </summary>
    private static JsonObject Parse(string json) => json.Length > 0 && JsonTree.Parse(json) is JsonObject members ? members : [];

    /// <summary>
    /// Leaves out otherParamsJson, which is filled from the remainder and not from a parameter of
    /// that name.
    /// </summary>
    private IEnumerable<FieldInfo> SongFields() => GetAllClassFields().Where(column => column.Name != nameof(otherParamsJson));
}

/// <summary>
/// Declaring a class is enough to register it, since OrganizedEvents finds it by reflection.
/// FromJson("me_result", json) creates this one. The inherited fields give these classes the same
/// columns.
/// </summary>
public sealed class EventMeResultEntity : BaseEventEntity { public override string EventName => "me_result"; }
public sealed class EventMeStartEntity : BaseEventEntity { public override string EventName => "me_start"; }
public sealed class EventSongApEntity : BaseEventEntity { public override string EventName => "song_ap"; }
public sealed class EventSongClickEntity : BaseEventEntity { public override string EventName => "song_click"; }
public sealed class EventSongEndEntity : BaseEventEntity { public override string EventName => "song_end"; }
public sealed class EventSongFailEntity : BaseEventEntity { public override string EventName => "song_fail"; }
public sealed class EventSongImpressionEntity : BaseEventEntity { public override string EventName => "song_impression"; }
public sealed class EventSongResultEntity : BaseEventEntity { public override string EventName => "song_result"; }
public sealed class EventSongReviveEntity : BaseEventEntity { public override string EventName => "song_revive"; }
public sealed class EventSongReviveImpressionEntity : BaseEventEntity { public override string EventName => "song_revive_impression"; }
public sealed class EventSongStartEntity : BaseEventEntity { public override string EventName => "song_start"; }
public sealed class EventSongUnlockEntity : BaseEventEntity { public override string EventName => "song_unlock"; }
public sealed class EventUniqueSongEndEntity : BaseEventEntity { public override string EventName => "unique_song_end"; }
public sealed class EventUniqueSongStartEntity : BaseEventEntity { public override string EventName => "unique_song_start"; }
