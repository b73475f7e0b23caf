/*
 * Reports names that refer to something declared in a higher layer than the file that uses them.
 * When a compilation starts, the layer of each syntax tree is read from its options into a
 * dictionary; Check then compares, for each simple or generic name, the layer of the using file
 * with that of the declaration.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Starlume.Analyzers;

/// <summary>
/// Forbids code to name a type or member of a higher layer. A file's layer is its option "starlume_layer" in .editorconfig;
/// files without one are not checked.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LayerAnalyzer : DiagnosticAnalyzer
{
    /// <summary>
    /// Ordered from lowest to highest: the index is the layer's number in all comparisons.
    /// </summary>
    private static readonly string[] Layers = ["foundation", "services", "app", "screens"];

    private static readonly DiagnosticDescriptor Rule = new(
        "STAR003", "Use of a higher layer",
        "{0} is in the layer '{1}', above '{2}': use an event or the bus, or move it down (src/Game/README.md)",
        "Starlume", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            var options = start.Options.AnalyzerConfigOptionsProvider;
            var layers = start.Compilation.SyntaxTrees.ToDictionary(tree => tree, tree => LayerOf(options.GetOptions(tree)));
            start.RegisterSyntaxNodeAction(name => Check(name, layers), SyntaxKind.IdentifierName, SyntaxKind.GenericName);
        });
    }

    /// <summary>
    /// A missing option and a name that is not in Layers both give -1, which means unchecked.
    /// </summary>
    private static int LayerOf(AnalyzerConfigOptions options) =>
        options.TryGetValue("starlume_layer", out var name) ? Array.IndexOf(Layers, name) : -1;

    private static void Check(SyntaxNodeAnalysisContext context, Dictionary<SyntaxTree, int> layers)
    {
        var own = layers[context.Node.SyntaxTree];
        // Nothing lies above the highest layer, so its files need no lookup. Structured trivia are
        // names in documentation comments, which may point anywhere.
        if (own < 0 || own == Layers.Length - 1 || context.Node.IsPartOfStructuredTrivia()) return;
        var symbol = context.SemanticModel.GetSymbolInfo(context.Node, context.CancellationToken).Symbol;
        // A namespace can be spread over files of several layers and has none of its own.
        if (symbol is null or INamespaceSymbol) return;

        // A partial type counts for its highest file, each of its members for its own.
        var used = -1;
        // The original definition leads from a constructed generic type to its source. Symbols
        // from referenced assemblies have no source tree, so used stays -1 and they pass.
        foreach (var location in symbol.OriginalDefinition.Locations)
            if (location.SourceTree is { } tree && layers.TryGetValue(tree, out var layer)) used = Math.Max(used, layer);
        // A file in services (1) may use foundation (0) and services, but app (2) is reported.
        if (used <= own) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Node.GetLocation(), symbol.Name, Layers[used], Layers[own]));
    }
}
