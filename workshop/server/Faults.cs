/*
 * Sits as middleware before the endpoints. Apply passes unaffected requests on, answers an Error
 * at once, and for the other kinds lets HoldBack run the endpoint into memory, then writes the
 * finished body in a damaged or delayed form. The endpoint's side effects therefore happen even if
 * the client never gets the whole response.
 */
namespace Zipvale.Workshop.Server;

/// <summary>
/// Injects faults into responses, to test the game's error handling. Can be changed while the server runs.
/// </summary>
public sealed class Faults
{
    private const int BytesPerDrop = 16 * 1024;

    private static readonly TimeSpan s_timePerDrop = TimeSpan.FromSeconds(0.1);

    public Fault Kind { get; set; }

    /// <summary>Only paths with this prefix are affected.</summary>
    public string Below { get; set; } = "/";

    internal async Task Apply(HttpContext context, RequestDelegate next)
    {
        // Read once, so that a change during the request cannot mix two faults.
        var kind = Kind;
        if (kind == Fault.None || context.Request.Path.Value?.StartsWith(Below, StringComparison.Ordinal) != true)
        {
            await next(context);
            return;
        }

        if (kind == Fault.Error)
        {
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            return;
        }

        var body = await HoldBack(context, next);
        var (wire, gone) = (context.Response.Body, context.RequestAborted);
        // States the full length before anything is written, so that the client can notice a
        // shortened body.
        context.Response.ContentLength ??= body.Length;
        switch (kind)
        {
            case Fault.Slow:
                // About 160 KiB per second: a body of 1 MiB goes out in 64 drops and takes 6.4
                // seconds.
                foreach (var drop in body.Chunk(BytesPerDrop))
                {
                    await Task.Delay(s_timePerDrop, gone);
                    await wire.WriteAsync(drop, gone);
                }

                break;
            case Fault.Lie:
                // XOR with a constant other than zero changes every byte but keeps the length, so
                // the headers still fit.
                await wire.WriteAsync(Array.ConvertAll(body, static value => (byte)(value ^ 0x15)), gone);
                break;
            default:
                // If a response ends before its stated length, the server sends what was written and disconnects.
                await wire.WriteAsync(body.AsMemory(0, body.Length / 2), gone);
                // Cut returns at once; Stall waits until the client disconnects, which ends the
                // delay with an exception.
                await Task.Delay(kind == Fault.Stall ? Timeout.Infinite : 0, gone);
                break;
        }
    }

    private static async Task<byte[]> HoldBack(HttpContext context, RequestDelegate next)
    {
        var wire = context.Response.Body;
        using var body = new MemoryStream();
        context.Response.Body = body;
        try
        {
            await next(context);
            // Text written through the BodyWriter may still be in its buffer and would be missing
            // from the array.
            await context.Response.BodyWriter.FlushAsync();
            return body.ToArray();
        }
        finally
        {
            // Restored even after an exception, since the memory stream is disposed and a later
            // write must reach the client.
            context.Response.Body = wire;
        }
    }
}
