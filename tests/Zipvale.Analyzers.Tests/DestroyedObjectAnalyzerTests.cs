/*
 * Checks which ways of testing an engine object for null the analyzer reports. Each case is a
 * statement that Find puts into a small sample class, compiles in memory and runs through
 * DestroyedObjectAnalyzer. One theory expects a single error that names the offending sign, the
 * other expects no finding.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Zipvale.Analyzers.Tests;

public class DestroyedObjectAnalyzerTests
{
    /// <summary>
    /// The second value is the sign quoted in the message, not always the text as written: "is not
    /// null", a null arm, "case null" and a nested null pattern all count as "is null".
    /// </summary>
    [Theory]
    [InlineData("_held?.SetActive(true);", "?.")]
    [InlineData("var x = _held ?? new SceneObject(null!);", "??")]
    [InlineData("_held ??= new SceneObject(null!);", "??=")]
    [InlineData("var x = _held is null;", "is null")]
    [InlineData("var x = _held is not null;", "is null")]
    [InlineData("var x = _held is { } live;", "is { }")]
    [InlineData("var x = _held is { Layer: 3 };", "is { }")]
    [InlineData("var x = _held switch { null => 1, _ => 2 };", "is null")]
    [InlineData("switch (_held) { case null: break; }", "is null")]
    [InlineData("var x = this.OrNull() is { _held: null };", "is null")]
    [InlineData("var x = _generic?.Name;", "?.")]
    [InlineData("Open?.SetActive(true);", "?.")]
    public async Task WhatMissesADestroyedObjectIsAnError(string statement, string sign)
    {
        // Fails on two findings as well as on none, so a statement here may hold just one mistake.
        var found = Assert.Single(await Find(statement));
        Assert.Equal(DiagnosticSeverity.Error, found.Severity);
        Assert.StartsWith($"'{sign}' takes a destroyed", found.GetMessage());
    }

    /// <summary>
    /// Safe and Find pass their results through OrNull and may be followed by "?.", whereas Open,
    /// which returns the bare field, is an error above. The string field shows that other types are
    /// left alone.
    /// </summary>
    [Theory]
    [InlineData("_held.OrNull()?.SetActive(true);")]
    [InlineData("var x = _held.OrNull() ?? new SceneObject(null!);")]
    [InlineData("var x = _held.OrNull() is { } live and not null;")]
    [InlineData("var x = _held.OrNull() switch { null => 1, _ => 2 };")]
    [InlineData("var x = _held == null || _held != null;")]
    [InlineData("var x = SceneObject.Find(null!)?.GetComponent<Transform>()?.ChildCount;")]
    [InlineData("var x = _text?.Length ?? 0; _text ??= null; x = _text is null ? 1 : 2;")]
    [InlineData("Safe?.SetActive(true); var x = Find(1)?.Layer;")]
    [InlineData("var x = this.OrNull()?.Safe is { };")]
    [InlineData("object o = this; var x = o is Transform { ChildCount: 2 };")]
    public async Task WhatIsSafeIsLeftAlone(string statement) => Assert.Empty(await Find(statement));

    private static async Task<ImmutableArray<Diagnostic>> Find(string statement)
    {
        // With two dollar signs only double braces insert a value, so the single braces of the
        // sample stay plain text.
        var code = $$"""
            using Zipvale.Engine;
            class Sample<T> : Component where T : EngineObject
            {
                private SceneObject? _held = null;
                private T? _generic = null;
                private string? _text = null;
                private SceneObject? Open => _held;
                private SceneObject? Safe { get => _held.OrNull(); set => _held = value; }
                private SceneObject? Find(int layer) => layer > 0 ? Safe?.Transform.SceneObject.OrNull() : null;
                void Run() { {{statement}} }
            }
            """;
        // The runtime's list of assemblies for this test process, which lets the sample find both
        // the system's types and the engine's.
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator)
            .Select(static path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create(
            "Sample",
            [CSharpSyntaxTree.ParseText(code)],
            references,
            new CSharpCompilationOptions(
                OutputKind.DynamicallyLinkedLibrary,
                nullableContextOptions: NullableContextOptions.Enable
            )
        );
        // A statement that does not compile must fail here; otherwise a mistyped case could pass
        // as one without findings.
        Assert.Empty(compilation.GetDiagnostics().Where(static d => d.Severity == DiagnosticSeverity.Error));
        return await compilation
            .WithAnalyzers([new DestroyedObjectAnalyzer()])
            .GetAnalyzerDiagnosticsAsync(TestContext.Current.CancellationToken);
    }
}
