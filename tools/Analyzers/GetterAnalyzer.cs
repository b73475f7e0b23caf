/*
 * Reports calls with a lasting effect that stand directly in a property getter. Check runs for
 * each invocation, keeps those inside a getter, judges the called method by the names of its type
 * and itself, and lets IsLater excuse what stands in a lambda.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Starlume.Analyzers;

/// <summary>Forbids getters to write preferences, to save or to announce: who reads a property expects to change nothing.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class GetterAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "STAR006", "Getter with an effect", "The getter calls {0}: make it a method", "Starlume", DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.Invocation);
    }

    private static void Check(OperationAnalysisContext context)
    {
        // Setters, ordinary methods and constructors end here.
        if (context.ContainingSymbol is not IMethodSymbol { MethodKind: MethodKind.PropertyGet }) return;
        var method = ((IInvocationOperation)context.Operation).TargetMethod;
        // Types are matched by their simple name, without the namespace. Prefs goes by prefix, so
        // SetInt would count and a Get method would not; for types not named here only three exact
        // method names count.
        var hasEffect = method.ContainingType.Name switch
        {
            "Prefs" => method.Name.StartsWith("Set", StringComparison.Ordinal) || method.Name.StartsWith("Save", StringComparison.Ordinal)
                || method.Name == "Delete",
            "MessageBus" => method.Name == "Annouce",
            _ => method.Name is "Save" or "ForceSave" or "NeedSave",
        };
        if (hasEffect && !IsLater(context.Operation))
            context.ReportDiagnostic(
                Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), $"{method.ContainingType.Name}.{method.Name}"));
    }

    /// <summary>The call stands in a callback that the getter only hands over.</summary>
    private static bool IsLater(IOperation? operation)
    {
        // Climbs from the call to the root of its operation tree. A local function is no anonymous
        // function and therefore excuses nothing.
        for (; operation != null; operation = operation.Parent)
            if (operation is IAnonymousFunctionOperation) return true;
        return false;
    }
}
