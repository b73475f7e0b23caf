using System.Buffers.Text;
using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Extensions.Primitives;

namespace Starlume.Services;

/// <summary>
/// The conditions of a search and the page that is asked for. A page token holds the conditions and an offset, so that it can
/// be sent alone; only the limit is taken from each request.
/// </summary>
internal sealed class PagedQuery
{
    private const string OffsetKey = "offset";
    private const int DefaultLimit = 50;
    private const int HighestLimit = 1000;

    private readonly Dictionary<string, StringValues> _conditions;
    private readonly int _offset;
    private readonly int _limit;

    public PagedQuery(IQueryCollection query)
    {
        _limit = int.TryParse(query["limit"], CultureInfo.InvariantCulture, out var limit) && limit > 0
            ? Math.Min(limit, HighestLimit)
            : DefaultLimit;
        _conditions = query.Where(pair => pair.Key is not ("limit" or "language" or "extra_fields" or "page_token" or OffsetKey))
            .ToDictionary();
        var token = query["page_token"].ToString();
        if (token.Length == 0) return;
        _conditions = Base64Url.IsValid(token) ? QueryHelpers.ParseQuery(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(token))) : [];
        if (!_conditions.Remove(OffsetKey, out var offset)
            || !int.TryParse(offset, NumberStyles.None, CultureInfo.InvariantCulture, out _offset))
        {
            throw CatalogueException.BadRequest("The page token is invalid");
        }
    }

    /// <summary>Empty when the condition was not sent.</summary>
    public string this[string key] => _conditions.GetValueOrDefault(key).ToString();

    public object Page<T>(IEnumerable<T> matches, Func<T, object> describe)
    {
        var all = matches.ToList();
        var after = all.Count - _offset > _limit ? Token(_offset + _limit) : "";
        var before = _offset > 0 ? Token(Math.Max(_offset - _limit, 0)) : "";
        return new
        {
            data = all.Skip(_offset).Take(_limit).Select(describe),
            paging = new { cursors = new { after, before }, next = after, previous = before },
            total = all.Count,
        };
    }

    private string Token(int offset) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(
        QueryString.Create(_conditions).Add(OffsetKey, offset.ToString(CultureInfo.InvariantCulture)).Value!));
}
