/*
 * Loads a whole binary glTF file into memory, parses its JSON chunk once, and decodes numbers from
 * the binary chunk on request. The constructor finds both chunks; nothing here changes after it,
 * so reads may come in any order. Each Read overload has TableOf turn an accessor's index into a
 * start, a stride and a number type, then walks the rows. The caller sizes the target span, for
 * which CountOf gives the length, and that length decides how many rows are read.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Zipvale.Engine;

/// <summary>A parsed binary glTF file: its JSON, and the binary data that the JSON refers to.</summary>
internal sealed class GlbFile
{
    private const uint Magic = 0x46546C67;
    private const int HeaderLength = 12;
    private const int ChunkHeaderLength = 8;

    /// <summary>
    /// The number of entries in s_toScreen. The shifts by 4 in LightAt rely on it being 4096: they
    /// turn 16-bit and 8-bit channels into 12-bit indices, so both must change together.
    /// </summary>
    private const int LightSteps = 4096;

    private static readonly byte[] s_toScreen = new byte[LightSteps];

    private readonly byte[] _file;
    private readonly int _numbers;

    static GlbFile()
    {
        for (var i = 0; i < LightSteps; i++)
        {
            // All channels get the same light level, so R alone gives the screen value: entry 0 is
            // for light 0, entry 4095 for light 1.
            s_toScreen[i] = ((Color32)Color.FromLinear(new Vector4(i / (LightSteps - 1f)))).R;
        }
    }

    public GlbFile(string path)
    {
        _file = File.ReadAllBytes(path);
        if (_file.Length < HeaderLength + ChunkHeaderLength || UInt32At(0) != Magic)
        {
            throw new InvalidDataException("it is no binary glTF file.");
        }

        // The JSON chunk comes first, and its header starts with its length. With 1000 bytes of
        // JSON, the text fills bytes 20 to 1019, and the binary data starts at 20 + 1000 + 8 =
        // 1028.
        var length = (int)UInt32At(HeaderLength);
        var start = HeaderLength + ChunkHeaderLength;
        using var document = JsonDocument.Parse(_file.AsMemory(start, length));
        // The clone outlives the document, whose own elements become unusable when it is disposed
        // at the end of the constructor.
        Description = document.RootElement.Clone();
        _numbers = start + length + ChunkHeaderLength;
    }

    public JsonElement Description { get; }

    /// <summary>One item of a JSON array.</summary>
    public JsonElement Item(string list, int index) => Description.GetProperty(list)[index];

    public int CountOf(int accessor) => Item("accessors", accessor).GetProperty("count").GetInt32();

    // The reading loops are called rarely but run long, so waiting for tiered compilation would double the start time.

    /// <summary>Reads points or directions; those with fewer parts have 0 in the rest.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Read(int accessor, Span<Vector3> target)
    {
        // Asking for Single makes TableOf throw on other number types, because the cast below
        // reinterprets the bytes as floats without converting them.
        var table = TableOf(accessor, NumberType.Single);
        for (var i = 0; i < target.Length; i++)
        {
            var row = MemoryMarshal.Cast<byte, float>(_file.AsSpan(table.Start + i * table.Stride, table.Parts * 4));
            target[i] = new Vector3(row[0], row[1], row.Length > 2 ? row[2] : 0);
        }
    }

    /// <summary>Reads colours, which files store as linear light.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Read(int accessor, Span<Color32> target)
    {
        var table = TableOf(accessor);
        for (var i = 0; i < target.Length; i++)
        {
            var at = table.Start + i * table.Stride;
            // Only the first three parts are read, so a fourth one in the file is ignored.
            target[i] = new Color32(
                s_toScreen[LightAt(table.Type, at, 0)],
                s_toScreen[LightAt(table.Type, at, 1)],
                s_toScreen[LightAt(table.Type, at, 2)]
            );
        }
    }

    /// <summary>Reads vertex indices.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Read(int accessor, Span<int> target)
    {
        var table = TableOf(accessor);
        for (var i = 0; i < target.Length; i++)
        {
            var at = table.Start + i * table.Stride;
            target[i] = table.Type switch
            {
                NumberType.Byte => _file[at],
                NumberType.UInt16 => BinaryPrimitives.ReadUInt16LittleEndian(_file.AsSpan(at)),
                _ => (int)UInt32At(at),
            };
        }
    }

    /// <summary>
    /// The values are glTF's componentType codes, so that TableOf can cast the number in the JSON
    /// directly.
    /// </summary>
    private enum NumberType
    {
        Byte = 5121,
        UInt16 = 5123,
        UInt32 = 5125,
        Single = 5126,
    }

    private readonly record struct Table(int Start, int Stride, int Count, int Parts, NumberType Type);

    private Table TableOf(int accessor, NumberType? expected = null)
    {
        var description = Item("accessors", accessor);
        var view = Item("bufferViews", description.GetProperty("bufferView").GetInt32());
        var type = (NumberType)description.GetProperty("componentType").GetInt32();
        if (expected is not null && type != expected)
        {
            throw new InvalidDataException($"it stores points as {type}.");
        }

        var parts = description.GetProperty("type").GetString() switch
        {
            "SCALAR" => 1,
            "VEC2" => 2,
            "VEC3" => 3,
            _ => 4,
        };
        var size = type switch
        {
            NumberType.Byte => 1,
            NumberType.UInt16 => 2,
            _ => 4,
        };
        // The offsets of view and accessor add up: 100 and 12 put the first row at _numbers + 112.
        // Without a byteStride, rows are packed, so a VEC3 of Single takes 3 * 4 = 12 bytes; a
        // stride of 24 steps over values interleaved between the rows.
        return new Table(
            _numbers + view.Number("byteOffset") + description.Number("byteOffset"),
            view.Number("byteStride", size * parts),
            description.GetProperty("count").GetInt32(),
            parts,
            type
        );
    }

    /// <summary>Returns a colour channel, stored as linear light, as an index into <see cref="s_toScreen"/>.</summary>
    private int LightAt(NumberType type, int row, int part) =>
        type switch
        {
            NumberType.Single => (int)(
                Math.Clamp(MemoryMarshal.Read<float>(_file.AsSpan(row + part * 4)), 0, 1) * (LightSteps - 1)
            ),
            NumberType.UInt16 => BinaryPrimitives.ReadUInt16LittleEndian(_file.AsSpan(row + part * 2)) >> 4,
            _ => _file[row + part] << 4,
        };

    private uint UInt32At(int at) => BinaryPrimitives.ReadUInt32LittleEndian(_file.AsSpan(at));
}

internal static class JsonExtensions
{
    /// <summary>Returns a whole number, or `missing` if the element does not have it.</summary>
    public static int Number(this JsonElement element, string name, int missing = 0) =>
        element.TryGetProperty(name, out var value) ? value.GetInt32() : missing;
}
