/*
 * Reports comparisons with null whose other side is a type that implements IDestroyable.
 * Initialize looks the interface up once per compilation and registers Check for binary operations
 * and patterns. Check finds the tested operand, strips implicit conversions, and asks IsMortal
 * about the type that remains.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Starlume.Analyzers;

/// <summary>
/// Forbids plain null tests on what the world can destroy: a destroyed node, sprite or clip is not null, and whoever only tests
/// for null goes on with it.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullTestAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "STAR001", "Null test on a destroyable object", "{0} can be destroyed without being null: use Alive() or IfAlive()", "Starlume",
        DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(static start =>
        {
            // A compilation that does not know the interface has nothing to check, so no action is
            // registered.
            if (start.Compilation.GetTypeByMetadataName("Starlume.Engine.IDestroyable") is not { } destroyable) return;
            start.RegisterOperationAction(operation => Check(operation, destroyable), OperationKind.Binary, OperationKind.IsPattern);
        });
    }

    private static void Check(OperationAnalysisContext context, INamedTypeSymbol destroyable)
    {
        // Covers == and != with null on either side, "is null" and "is not null". The operators ?.
        // and ?? are other kinds of operation and do not come here.
        var tested = context.Operation switch
        {
            IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } test =>
                IsNull(test.RightOperand) ? test.LeftOperand : IsNull(test.LeftOperand) ? test.RightOperand : null,
            IIsPatternOperation { Pattern: IConstantPatternOperation { Value: var value } } test when IsNull(value) => test.Value,
            IIsPatternOperation { Pattern: INegatedPatternOperation { Pattern: IConstantPatternOperation { Value: var value } } } test
                when IsNull(value) => test.Value,
            _ => null,
        };
        while (tested is IConversionOperation { IsImplicit: true } conversion) tested = conversion.Operand;
        if (tested?.Type is { } type && IsMortal(type, destroyable))
            context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), type.Name));
    }

    /// <summary>
    /// HasValue is needed as well: an operand that is no constant also has null as its Value.
    /// </summary>
    private static bool IsNull(IOperation operation) => operation.ConstantValue is { HasValue: true, Value: null };

    /// <summary>
    /// AllInterfaces includes inherited interfaces but not the type itself, hence the first
    /// comparison. A type parameter counts through its constraints, also through another parameter:
    /// with T : U and U : IDestroyable, T is mortal.
    /// </summary>
    private static bool IsMortal(ITypeSymbol type, INamedTypeSymbol destroyable) =>
        SymbolEqualityComparer.Default.Equals(type, destroyable)
        || type.AllInterfaces.Contains(destroyable, SymbolEqualityComparer.Default)
        || (type is ITypeParameterSymbol parameter && parameter.ConstraintTypes.Any(constraint => IsMortal(constraint, destroyable)));
}
