using Xunit.Abstractions;
using Xunit.Sdk;

namespace Starlume.Game.Tests;

/// <summary>
/// Keeps one part of all tests, so that several processes can share them: STARLUME_SHARD=3/8 runs the third of eight parts.
/// </summary>
public sealed class Shard : ITestCaseOrderer
{
    public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> testCases)
        where T : ITestCase
    {
        if (Environment.GetEnvironmentVariable("STARLUME_SHARD")?.Split('/') is not [var part, var parts])
        {
            return testCases;
        }

        return testCases.Where(test => HashOf(test.DisplayName) % uint.Parse(parts) == uint.Parse(part) - 1);
    }

    // string.GetHashCode differs from process to process.
    private static uint HashOf(string name) => name.Aggregate(17u, (hash, letter) => (hash * 31) + letter);
}
