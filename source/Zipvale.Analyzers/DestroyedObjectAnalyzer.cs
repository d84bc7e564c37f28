/*
 * Reports `?.`, `??`, `??=`, `is null` and `is { }` on values whose type is, or derives from, the
 * engine's base object. Initialize looks that base type up once per compilation and passes it to
 * Check, which runs for each operation of the registered kinds. Check reduces the operation to a
 * sign, a type and an operand, and reports it if IsEngineObject accepts the type and ComesAlive
 * does not clear the operand. ComesAlive follows calls and properties into their declarations,
 * where EndsInOrNull judges syntax alone.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Zipvale.Analyzers;

/// <summary>
/// A destroyed engine object equals null, but the null operators of C# ignore the overloaded == and treat it as alive.
/// This analyzer reports them as errors wherever the operand may have been destroyed. It cannot tell for operands whose
/// type is an interface: check those by hand.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedObjectAnalyzer : DiagnosticAnalyzer
{
    /// <summary>
    /// Check fills {0} with the operator's sign and {1} with the operand's type name, in that
    /// order.
    /// </summary>
    private static readonly DiagnosticDescriptor s_rule = new(
        "ZIP001",
        "Null operator on an engine object",
        "'{0}' takes a destroyed {1} for a living one: compare with '== null' or '!= null', or put '.OrNull()' before it",
        "Correctness",
        DiagnosticSeverity.Error,
        isEnabledByDefault: true
    );

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(s_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        // Callbacks may run in parallel, so Check and its helpers must not share mutable state.
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(static start =>
        {
            // A compilation in which the base type cannot be resolved registers no action and so
            // gets no reports.
            if (start.Compilation.GetTypeByMetadataName("Zipvale.Engine.EngineObject") is not { } engineObject)
            {
                return;
            }

            // Keep these kinds in step with the cases in Check: a kind without a case reports
            // nothing, and a case without its kind is never reached.
            start.RegisterOperationAction(
                operation => Check(operation, engineObject),
                OperationKind.ConditionalAccess,
                OperationKind.Coalesce,
                OperationKind.CoalesceAssignment,
                OperationKind.ConstantPattern,
                OperationKind.RecursivePattern
            );
        });
    }

    private static void Check(OperationAnalysisContext context, INamedTypeSymbol engineObject)
    {
        // `is not null` and `case null` also arrive as a constant pattern, because the negation or
        // the case is a parent operation. A recursive pattern counts only if it doesn't narrow the
        // type: on a Component, `is { }` matches, but `is Camera { }` does not.
        var (sign, type, operand) = context.Operation switch
        {
            IConditionalAccessOperation access => ("?.", access.Operation.Type, access.Operation),
            ICoalesceOperation coalesce => ("??", coalesce.Value.Type, coalesce.Value),
            ICoalesceAssignmentOperation assignment => ("??=", assignment.Target.Type, assignment.Target),
            IConstantPatternOperation { Value.ConstantValue: { HasValue: true, Value: null } } pattern => (
                "is null",
                pattern.InputType,
                OperandOf(pattern)
            ),
            IRecursivePatternOperation { DeconstructSymbol: null } pattern
                when SymbolEqualityComparer.Default.Equals(pattern.InputType, pattern.MatchedType) => (
                "is { }",
                pattern.InputType,
                OperandOf(pattern)
            ),
            _ => ("", null, null),
        };

        // The type is null for the default case above. A null operand, from a nested pattern such
        // as `{ Target: null }`, is never cleared by ComesAlive, so an engine type there is
        // reported.
        if (type is not null && IsEngineObject(type, engineObject) && !ComesAlive(operand, engineObject))
        {
            context.ReportDiagnostic(
                Diagnostic.Create(
                    s_rule,
                    context.Operation.Syntax.GetLocation(),
                    sign,
                    type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)
                )
            );
        }
    }

    /// <summary>
    /// Returns the value that a pattern tests, or null for a nested pattern, which tests only a part of a value.
    /// </summary>
    private static IOperation? OperandOf(IPatternOperation pattern)
    {
        IOperation? above = pattern.Parent;
        // Climbs out of `not`, `and` and `or`, which test the same value: in `x is not null`, the
        // constant's parent is the negation, and the test of x lies above that.
        while (above is INegatedPatternOperation or IBinaryPatternOperation)
        {
            above = above.Parent;
        }

        // A case clause sits in a switch section, hence the two parents up to the switch
        // statement; a switch expression is the direct parent of its arm.
        return above switch
        {
            IIsPatternOperation test => test.Value,
            ISwitchExpressionArmOperation { Parent: ISwitchExpressionOperation choice } => choice.Value,
            ICaseClauseOperation { Parent.Parent: ISwitchOperation choice } => choice.Value,
            _ => null,
        };
    }

    private static bool IsEngineObject(ITypeSymbol type, INamedTypeSymbol engineObject)
    {
        // A type parameter has no base type to walk, so its constraints are tested; the recursion
        // also covers a parameter constrained by another parameter.
        if (type is ITypeParameterSymbol parameter)
        {
            return parameter.ConstraintTypes.Any(constraint => IsEngineObject(constraint, engineObject));
        }

        for (var level = type; level is not null; level = level.BaseType)
        {
            if (SymbolEqualityComparer.Default.Equals(level, engineObject))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// Returns whether the operand is certain to be alive or null. That holds for the engine's own methods (OrNull and
    /// all look-ups) and for members of the same project whose body ends in OrNull.
    /// </summary>
    private static bool ComesAlive(IOperation? operand, INamedTypeSymbol engineObject)
    {
        // A cast does not change whether the object is alive, so the value beneath it is judged.
        while (operand is IConversionOperation conversion)
        {
            operand = conversion.Operand;
        }

        // For `a?.B()` only the part after `?.` matters, as the other outcome is null. Locals and
        // fields fall to the last case, even when they were assigned from OrNull.
        return operand switch
        {
            IInvocationOperation call => SymbolEqualityComparer.Default.Equals(
                call.TargetMethod.ContainingAssembly,
                engineObject.ContainingAssembly
            ) || EndsInOrNull(call.TargetMethod),
            IPropertyReferenceOperation reference => EndsInOrNull(reference.Property),
            IConditionalAccessOperation access => ComesAlive(access.WhenNotNull, engineObject),
            _ => false,
        };
    }

    /// <summary>
    /// An overridable member may run a different body, so it is refused. Members from metadata have
    /// no declaring syntax and partial ones can have several, so exactly one is required. Block
    /// bodies yield null and therefore count as not ending in OrNull.
    /// </summary>
    private static bool EndsInOrNull(ISymbol member) =>
        !member.IsVirtual
        && !member.IsOverride
        && !member.IsAbstract
        && member.DeclaringSyntaxReferences.Length == 1
        && EndsInOrNull(
            member.DeclaringSyntaxReferences[0].GetSyntax() switch
            {
                PropertyDeclarationSyntax { ExpressionBody: { } body } => body.Expression,
                PropertyDeclarationSyntax { AccessorList: { } accessors } => accessors
                    .Accessors.FirstOrDefault(static accessor => accessor.IsKind(SyntaxKind.GetAccessorDeclaration))
                    ?.ExpressionBody?.Expression,
                MethodDeclarationSyntax { ExpressionBody: { } body } => body.Expression,
                _ => null,
            }
        );

    /// <summary>
    /// Both branches of a conditional must qualify: `open ? _door.OrNull() : null` passes, `open ?
    /// _door : null` does not. A null expression gives false.
    /// </summary>
    private static bool EndsInOrNull(ExpressionSyntax? expression) =>
        expression switch
        {
            ConditionalExpressionSyntax choice => EndsInOrNull(choice.WhenTrue) && EndsInOrNull(choice.WhenFalse),
            ConditionalAccessExpressionSyntax access => EndsInOrNull(access.WhenNotNull),
            InvocationExpressionSyntax
            {
                // Matches by name only, without resolving which method is called.
                Expression: MemberAccessExpressionSyntax { Name.Identifier.Text: "OrNull" }
            } => true,
            InvocationExpressionSyntax
            {
                // In `_door?.OrNull()` the call after `?.` has no receiver of its own, so it is a
                // binding expression rather than a member access.
                Expression: MemberBindingExpressionSyntax { Name.Identifier.Text: "OrNull" }
            } => true,
            _ => expression.IsKind(SyntaxKind.NullLiteralExpression),
        };
}
