using System.Text.Json.Nodes;

namespace Mutiplayer;

/// <summary>A record that can be sent to the battle server.</summary>
public interface IBaseRequest
{
    /// <summary>A <see cref="RequestType"/>.</summary>
    int type { get; set; }

    JsonObject ToJsonObject();
}

/// <summary>A record that is filled from an answer of the battle server.</summary>
public interface IBaseResponse
{
    /// <summary>A <see cref="ResponseType"/>.</summary>
    int result_code { get; set; }

    /// <summary>Takes over the members that the object has; the others keep their values.</summary>
    void AppendJsonObject(JsonObject? json);
}

/// <summary>A record that is filled from a message of the battle server.</summary>
public interface IBaseMessage
{
    /// <inheritdoc cref="IBaseResponse.result_code"/>
    int result_code { get; set; }

    /// <inheritdoc cref="IBaseResponse.AppendJsonObject"/>
    void AppendJsonObject(JsonObject? json);
}

/// <summary>A request without fields.</summary>
public sealed class DefaultRequest : IBaseRequest
{
    public int type { get; set; }

    public JsonObject ToJsonObject() => new() { ["type"] = type };
}
