using System.Globalization;

namespace Starlume.Services;

/// <summary>Answers like an IP location service, but from the machine's regional settings: nothing is looked up.</summary>
internal static class CountryService
{
    public static void Map(Server server) => server.Routes.MapGet("/geo/ip", context =>
    {
        var region = Region(server.Options.Country);
        return context.Json(new
        {
            status = "success",
            country = region.EnglishName,
            countryCode = region.TwoLetterISORegionName,
            region = "",
            regionName = "",
            city = "",
            lat = 0,
            lon = 0,
            timezone = server.Options.Time.LocalTimeZone.Id,
            isp = "",
            org = "",
            query = context.Connection.RemoteIpAddress?.ToString(),
        });
    });

    /// <summary>Some cultures name a continent ("es-419") or a script ("zh-Hans") in place of a country.</summary>
    private static RegionInfo Region(string code)
    {
        try
        {
            return new RegionInfo(code.Length == 2 ? code : "US");
        }
        catch (ArgumentException)
        {
            return new RegionInfo("US");
        }
    }
}
