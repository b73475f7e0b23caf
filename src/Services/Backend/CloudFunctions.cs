using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>One call of a cloud function.</summary>
/// <param name="AccountId">The account to which the caller is signed in, or null.</param>
public sealed record CloudCall(Caller Caller, string? AccountId, JsonObject Body)
{
    public string Text(string key) => Body.Text(key);

    public long Number(string key) => Body.Number(key);

    /// <summary>A parameter that holds a record as JSON text.</summary>
    public JsonObject Record(string key) => JsonRequests.ParseObject(Text(key));

    /// <summary>Refuses the call with 403 unless the caller is signed in to this account.</summary>
    public void RequireAccount(string id)
    {
        if (AccountId != id) throw AccountId == null ? Refusal.SignedOut() : Refusal.NotYours();
    }
}

/// <summary>The named functions of the cloud backend: a JSON object is posted to "/backend/functions/NAME".</summary>
public sealed class CloudFunctions
{
    private readonly Server _server;

    internal CloudFunctions(Server server) => _server = server;

    /// <param name="function">Returns the call's result, or throws a <see cref="Refusal"/>.</param>
    public void Add(string name, Func<CloudCall, object> function) => _server.Routes.MapPost("/backend/functions/" + name, context =>
    {
        var caller = Caller.Of(context);
        var body = context.JsonBody();
        // A game that has given up waiting may have sent something newer.
        context.RequestAborted.ThrowIfCancellationRequested();
        return context.Json(new { code = 0, result = function(new CloudCall(caller, _server.Accounts.IdOf(caller), body)) });
    });
}
