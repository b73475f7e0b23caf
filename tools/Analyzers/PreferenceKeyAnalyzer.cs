/*
 * Finds preference keys whose text is written in more than one place of a compilation. Collect
 * runs for each invocation and files the place of the key's literal under the key; Report runs
 * once at the end, when all places are known, and reports each place after the first. Both share
 * the dictionary "places", which is made anew for each compilation.
 */
using System.Collections.Concurrent;
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Starlume.Analyzers;

/// <summary>
/// Wants the key of a preference written in one place: a slip in a second one would silently read and write another preference.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class PreferenceKeyAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "STAR005", "Preference key written twice", "The key \"{0}\" is also written in {1}: use one constant", "Starlume",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true, customTags: WellKnownDiagnosticTags.CompilationEnd);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(static start =>
        {
            if (start.Compilation.GetTypeByMetadataName("Starlume.Engine.Prefs") is not { } prefs) return;
            // Maps each key to the set of its places. The inner dictionary serves as that set and
            // its bool carries nothing; both are concurrent because calls are collected in
            // parallel.
            var places = new ConcurrentDictionary<string, ConcurrentDictionary<Location, bool>>();
            start.RegisterOperationAction(call => Collect((IInvocationOperation)call.Operation, prefs, places), OperationKind.Invocation);
            start.RegisterCompilationEndAction(end => Report(end, places));
        });
    }

    private static void Collect(IInvocationOperation call, INamedTypeSymbol prefs,
        ConcurrentDictionary<string, ConcurrentDictionary<Location, bool>> places)
    {
        if (!SymbolEqualityComparer.Default.Equals(call.TargetMethod.ContainingType, prefs)) return;
        // The argument is found by the parameter's name, so its position does not matter. A key
        // that is put together at run time has no constant value and is skipped.
        if (call.Arguments.FirstOrDefault(
            static argument =>
                argument.Parameter?.Name == "key")?.Value is not { ConstantValue: { HasValue: true, Value: string key } } value) return;
        // Equal locations fall together: a constant used in ten calls leads to one literal and
        // counts as one place.
        if (PlaceOf(value) is { } place) places.GetOrAdd(key, static _ => []).TryAdd(place, true);
    }

    /// <summary>Where the text stands; null for a constant that is made from others.</summary>
    private static Location? PlaceOf(IOperation value) => value switch
    {
        ILiteralOperation => value.Syntax.GetLocation(),
        IFieldReferenceOperation { Field.DeclaringSyntaxReferences: { Length: 1 } declarations } =>
            declarations[0].GetSyntax() is VariableDeclaratorSyntax { Initializer.Value: LiteralExpressionSyntax text }
                ? text.GetLocation() : null,
        _ => null,
    };

    private static void Report(CompilationAnalysisContext context,
        ConcurrentDictionary<string, ConcurrentDictionary<Location, bool>> places)
    {
        foreach (var entry in places)
        {
            // Places arrive in no fixed order. Sorting by path and position keeps the same one
            // first in every build.
            var ordered =
                entry.Value.Keys.OrderBy(static place => place.SourceTree!.FilePath, StringComparer.Ordinal).ThenBy(
                    static place => place.SourceSpan.Start).ToList();
            // A key with one place reports nothing. With three places the second and third are
            // reported, both naming the file of the first.
            foreach (var place in ordered.Skip(1))
                context.ReportDiagnostic(Diagnostic.Create(Rule, place, entry.Key, Path.GetFileName(ordered[0].SourceTree!.FilePath)));
        }
    }
}
