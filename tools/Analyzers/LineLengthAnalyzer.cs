/*
 * Reports lines of more than 140 characters unless the text at the limit belongs to a string.
 * Check goes through the lines of each syntax tree and asks IsInText only about those that are too
 * long.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Starlume.Analyzers;

/// <summary>Keeps lines within what two windows side by side show. A long text may stand in one piece.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LineLengthAnalyzer : DiagnosticAnalyzer
{
    private const int Columns = 140;

    private static readonly DiagnosticDescriptor Rule = new(
        "STAR004", "Long line", "The line has {0} columns; {1} are the limit", "Starlume", DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSyntaxTreeAction(Check);
    }

    private static void Check(SyntaxTreeAnalysisContext context)
    {
        // A line's span leaves out its line break. Start + Columns is the first character beyond
        // the limit, the 141st, so 140 characters pass and a long string excuses a line only if it
        // covers that place.
        foreach (var line in context.Tree.GetText(context.CancellationToken).Lines)
            if (line.Span.Length > Columns && !IsInText(context.Tree.GetRoot(context.CancellationToken), line.Start + Columns))
                context.ReportDiagnostic(Diagnostic.Create(Rule, Location.Create(context.Tree, line.Span), line.Span.Length, Columns));
    }

    private static bool IsInText(SyntaxNode root, int position)
    {
        var token = root.FindToken(position);
        // FindToken also returns a token when the position lies in a comment beside it; the span
        // test rules that out. Within an interpolated string, the code in its holes is excused
        // too.
        return token.Span.Contains(position) && (token.IsKind(SyntaxKind.StringLiteralToken)
            || token.IsKind(SyntaxKind.MultiLineRawStringLiteralToken) || token.IsKind(SyntaxKind.SingleLineRawStringLiteralToken)
            || token.Parent?.FirstAncestorOrSelf<InterpolatedStringExpressionSyntax>() != null);
    }
}
