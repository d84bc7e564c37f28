/*
 * Gathers events at absolute ticks, in whatever order they are added, and turns them into bytes
 * only in Write. A rank settles ties at one tick: program 0, control 1, note end 2, note start 3.
 * Write sorts by tick and rank, then stores each event's distance from the one before.
 */
using System.Buffers.Binary;

namespace Zipvale.Workshop.Sounds.Music;

/// <summary>Collects the events of a piece of music and writes them as a MIDI file with one track.</summary>
public sealed class MidiFile(double beatsAMinute)
{
    public const int TicksABeat = 480;

    private readonly List<(int Tick, int Order, byte[] Bytes)> _events = [];

    public void Program(int channel, int program) => Add(0, 0, 0xC0 | channel, program);

    public void Control(int channel, int number, int value) => Add(0, 1, 0xB0 | channel, number, value);

    public void Note(int channel, int key, int velocity, double beat, double beats)
    {
        var start = (int)(beat * TicksABeat);
        // Ends come before starts at the same tick: a repeated note must not be cut off by its forerunner.
        Add(start, 3, 0x90 | channel, key, velocity);
        // Lasts at least one tick, because an end at the tick of its own start would sort before
        // it and leave the note sounding.
        Add(Math.Max(start + 1, (int)((beat + beats) * TicksABeat)), 2, 0x80 | channel, key, 0);
    }

    public void Write(string path, double endBeat)
    {
        var track = new List<byte>();
        var microseconds = (int)(60e6 / beatsAMinute);
        // At 120 beats a minute, 500,000 microseconds a beat are stored as 07 A1 20.
        track.AddRange([0, 0xFF, 0x51, 3, (byte)(microseconds >> 16), (byte)(microseconds >> 8), (byte)microseconds]);
        var now = 0;
        foreach (var (tick, _, bytes) in _events.OrderBy(item => item.Tick).ThenBy(item => item.Order))
        {
            AddLength(track, tick - now);
            track.AddRange(bytes);
            now = tick;
        }
        // Pads the track to endBeat; if the last event is later, the distance is 0.
        AddLength(track, Math.Max(0, (int)(endBeat * TicksABeat) - now));
        track.AddRange([0xFF, 0x2F, 0]);

        using var file = File.Create(path);
        file.Write("MThd"u8);
        file.Write([0, 0, 0, 6, 0, 0, 0, 1, TicksABeat >> 8, TicksABeat & 0xFF]);
        file.Write("MTrk"u8);
        Span<byte> length = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, track.Count);
        file.Write(length);
        file.Write([.. track]);
    }

    private void Add(int tick, int order, params int[] bytes) =>
        _events.Add((tick, order, [.. bytes.Select(value => (byte)value)]));

    /// <summary>
    /// Writes seven bits a byte, highest first, with the top bit set on all but the last: 480
    /// becomes 83 60. Four bytes reach 2^28 - 1 ticks.
    /// </summary>
    private static void AddLength(List<byte> track, int ticks)
    {
        for (var shift = 21; shift > 0; shift -= 7)
        {
            if (ticks >> shift > 0)
                track.Add((byte)((ticks >> shift) & 0x7F | 0x80));
        }
        track.Add((byte)(ticks & 0x7F));
    }
}
