using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The cable between the game and its server. Tests pull it, hold it, and change what it says.</summary>
sealed class TestWire : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<Uri> server;
    readonly List<TcpClient> ends = [];
    readonly Dictionary<string, string> edits = [];
    readonly ManualResetEventSlim held = new();
    volatile TaskCompletionSource? silence;
    volatile Tuple<CommandCode, StatusCode>? refusal;

    public TestWire(Func<Uri> server)
    {
        this.server = server;
        listener.Start();
        _ = Task.Run(ListenAsync);
    }

    public Uri Address => new($"http://{listener.LocalEndpoint}");

    /// <summary>Off: nobody gets through, as if there were no server.</summary>
    public bool IsOpen { get; set; } = true;

    /// <summary>How many connections will still fail.</summary>
    public int Failures { get; set; }

    /// <summary>What the server says is held back until this is off again.</summary>
    public bool IsSilent
    {
        set
        {
            silence?.TrySetResult();
            held.Reset();
            silence = value ? new() : null;
        }
    }

    /// <summary>Changes what the server says over HTTP. Both texts must be equally long, as lengths are sent.</summary>
    public void Say(string instead, string of)
    {
        Assert.Equal(of.Length, instead.Length);
        lock (edits) edits[of] = instead;
    }

    /// <summary>Only the answer is changed: the server has done what it was asked.</summary>
    public void RefuseNextCommand(CommandCode command, StatusCode status) => refusal = new(command, status);

    /// <summary>Asked about each answer of the game server. If it agrees, the connections break before that.</summary>
    public Func<CommandCode, bool>? Loses { get; set; }

    public void LoseNextAnswer(CommandCode command)
    {
        var isLost = false;
        Loses = answer => !isLost && (isLost = answer == command);
    }

    /// <summary>Whether the server has answered something since the wire fell silent. Gives it a moment to.</summary>
    public bool HoldsAnswer() => held.Wait(TimeSpan.FromMilliseconds(20));

    public void Restore()
    {
        lock (edits) edits.Clear();
        IsOpen = true;
        IsSilent = false;
    }

    /// <summary>Ends all connections. New ones get through.</summary>
    public void Cut()
    {
        lock (ends)
        {
            foreach (var end in ends) end.Dispose();
            ends.Clear();
        }
    }

    public void Dispose()
    {
        listener.Dispose();
        Restore();
        Cut();
    }

    async Task ListenAsync()
    {
        try
        {
            while (true) _ = CarryAsync(await listener.AcceptTcpClientAsync());
        }
        catch (Exception end) when (end is SocketException or ObjectDisposedException)
        {
        }
    }

    async Task CarryAsync(TcpClient game)
    {
        using var there = game;
        if (!IsOpen || Failures-- > 0) return;
        using var here = new TcpClient { NoDelay = true };
        game.NoDelay = true;
        lock (ends) ends.AddRange([game, here]);
        try
        {
            await here.ConnectAsync(server().Host, server().Port);
            await Task.WhenAny(game.GetStream().CopyToAsync(here.GetStream()), CopyAnswersAsync(here, game));
        }
        catch (Exception end) when (end is SocketException or IOException or ObjectDisposedException)
        {
        }
    }

    /// <summary>One by one, though several may arrive together, or one in pieces.</summary>
    async Task CopyAnswersAsync(TcpClient from, TcpClient to)
    {
        var buffer = new byte[64 << 10];
        byte[] rest = [];
        while (await from.GetStream().ReadAsync(buffer) is var length and > 0)
        {
            rest = [.. rest, .. buffer.AsSpan(0, length)];
            while (LengthOfFirst(rest) is var first && first > 0 && first <= rest.Length)
            {
                await to.GetStream().WriteAsync(await EditAsync(rest.AsMemory(0, first)));
                rest = rest[first..];
            }
        }
    }

    /// <summary>Of a WebSocket frame, or of all if it is HTTP. Unknown at first for the longest frames.</summary>
    static int LengthOfFirst(ReadOnlySpan<byte> bytes) => bytes switch
    {
        [< 0x80, ..] => bytes.Length,
        [_, < 126 and var length, ..] => 2 + length,
        [_, 126, var high, var low, ..] => 4 + (high << 8 | low),
        [_, 127, _, _, _, _, _, _, _, _, ..] => 10 + (int)BinaryPrimitives.ReadInt64BigEndian(bytes[2..]),
        _ => 0,
    };

    /// <summary>Tells a WebSocket message from a pong and from HTTP.</summary>
    static bool IsBinaryFrame(ReadOnlySpan<byte> bytes) => bytes is [0x82, ..];

    static bool IsPong(ReadOnlySpan<byte> bytes) => bytes is [0x8A, ..];

    /// <summary>Empty unless the bytes are one whole message.</summary>
    static ReadOnlySpan<byte> BodyOf(ReadOnlySpan<byte> frame) => frame switch
    {
        [0x82, < 126 and var length, .. var body] when length == body.Length => body,
        [0x82, 126, var high, var low, .. var body] when (high << 8 | low) == body.Length => body,
        _ => default,
    };

    async Task<ReadOnlyMemory<byte>> EditAsync(ReadOnlyMemory<byte> bytes)
    {
        // A pong that is held back would hold up the answer behind it, and nobody would learn of that one.
        if (silence is { } holding && !IsPong(bytes.Span))
        {
            if (IsBinaryFrame(bytes.Span)) held.Set();
            await holding.Task;
        }
        if (Loses is { } loses && BodyOf(bytes.Span) is { IsEmpty: false } frame
            && Response.Parser.ParseFrom(frame) is { SequenceNumber: > 0 } lost && loses((CommandCode)lost.CommandId))
        {
            Cut();
            throw new IOException("Cut");
        }
        if (refusal is var (command, status) && BodyOf(bytes.Span) is { IsEmpty: false } body
            && Response.Parser.ParseFrom(body) is var answer && answer.CommandId == (int)command)
        {
            refusal = null;
            answer.StatusCode = (int)status;
            answer.Data = ByteString.Empty;
            return (byte[])[0x82, (byte)answer.CalculateSize(), .. answer.ToByteArray()];
        }

        lock (edits)
        {
            if (edits.Count == 0) return bytes;
            var text = edits.Aggregate(Encoding.Latin1.GetString(bytes.Span),
                (said, edit) => said.Replace(edit.Key, edit.Value));
            return Encoding.Latin1.GetBytes(text);
        }
    }
}
