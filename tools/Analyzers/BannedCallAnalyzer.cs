/*
 * Reports calls to static members that bypass the program's own clock, chance, file and waiting
 * helpers, and suggests what to use instead. Initialize registers Check for calls, property reads,
 * method references and object creations. Check turns each into a full member name, looks it up in
 * the table Instead and hands a hit to Report. The table is filled once and then only read, so
 * concurrent checks share it without a lock.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Starlume.Analyzers;

/// <summary>
/// Forbids calls that reach around the world: a test could not drive what they do. The few places that provide the way through
/// the world are named in .editorconfig.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class BannedCallAnalyzer : DiagnosticAnalyzer
{
    /// <summary>
    /// These texts end the message after "use", so they have to read well there.
    /// </summary>
    private const string Time = "Clock";
    private const string Chance = "Rand, or a generator with a seed";
    private const string Writing = "Files, which leaves no file half written";
    private const string Waiting = "a routine, Wait or a Tween";
    private const string Threads = "Background, which tests can wait for";

    /// <summary>
    /// Keys are namespace, type and member without parameters, so one entry covers all overloads.
    /// They must match the name that Check puts together, or the entry has no effect.
    /// </summary>
    private static readonly ImmutableDictionary<string, string> Instead = new Dictionary<string, string>
    {
        ["System.DateTime.Now"] = Time,
        ["System.DateTime.UtcNow"] = Time,
        ["System.DateTime.Today"] = Time,
        ["System.DateTimeOffset.Now"] = Time,
        ["System.DateTimeOffset.UtcNow"] = Time,
        ["System.Environment.TickCount"] = Time,
        ["System.Environment.TickCount64"] = Time,
        ["System.Random.Shared"] = Chance,
        ["System.IO.File.AppendAllLines"] = Writing,
        ["System.IO.File.AppendAllText"] = Writing,
        ["System.IO.File.AppendText"] = Writing,
        ["System.IO.File.Copy"] = Writing,
        ["System.IO.File.Create"] = Writing,
        ["System.IO.File.CreateText"] = Writing,
        ["System.IO.File.Delete"] = Writing,
        ["System.IO.File.OpenWrite"] = Writing,
        ["System.IO.File.WriteAllBytes"] = Writing,
        ["System.IO.File.WriteAllBytesAsync"] = Writing,
        ["System.IO.File.WriteAllLines"] = Writing,
        ["System.IO.File.WriteAllText"] = Writing,
        ["System.IO.File.WriteAllTextAsync"] = Writing,
        ["System.IO.Directory.Delete"] = Writing,
        ["System.Threading.Tasks.Task.Delay"] = Waiting,
        ["System.Threading.Thread.Sleep"] = Waiting,
        ["System.Threading.Tasks.Task.Run"] = Threads,
    }.ToImmutableDictionary();

    private static readonly DiagnosticDescriptor Rule = new(
        "STAR002", "Call around the world", "{0} reaches around the world: use {1}", "Starlume", DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        // Generated code is neither examined nor reported.
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        // A method reference is a method named without a call, such as Thread.Sleep passed as a
        // delegate; without this kind it would slip through.
        context.RegisterOperationAction(Check, OperationKind.Invocation, OperationKind.PropertyReference, OperationKind.MethodReference,
            OperationKind.ObjectCreation);
    }

    private static void Check(OperationAnalysisContext context)
    {
        // A generator with a seed gives the same numbers every time.
        if (context.Operation is IObjectCreationOperation { Arguments.Length: 0, Type: { Name: "Random", ContainingNamespace.Name: "System" } })
        {
            // Only the constructor without arguments comes here: new Random() is reported, new
            // Random(7) is not. A constructor is no static member, so the table could not cover
            // it.
            Report(context, "new Random()", Chance);
            return;
        }

        // Other object creations give null here and end at the next test.
        ISymbol? member = context.Operation switch
        {
            IInvocationOperation call => call.TargetMethod,
            IPropertyReferenceOperation read => read.Property,
            IMethodReferenceOperation reference => reference.Method,
            _ => null,
        };
        // Instance members are left alone, even when they share a name with an entry.
        if (member is not { IsStatic: true, ContainingType: { } type }) return;
        // For a call of File.Delete this gives "System.IO.File.Delete", the form of the keys.
        var name = $"{type.ContainingNamespace}.{type.Name}.{member.Name}";
        if (Instead.TryGetValue(name, out var instead)) Report(context, $"{type.Name}.{member.Name}", instead);
    }

    private static void Report(OperationAnalysisContext context, string call, string instead) =>
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), call, instead));
}
