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
            await Task.WhenAny(
                CopyAsync(game, here, bytes => Task.FromResult(bytes)),
                CopyAsync(here, game, EditAsync));
        }
        catch (Exception end) when (end is SocketException or IOException or ObjectDisposedException)
        {
        }
    }

    static async Task CopyAsync(
        TcpClient from, TcpClient to, Func<ReadOnlyMemory<byte>, Task<ReadOnlyMemory<byte>>> edit)
    {
        var source = from.GetStream();
        var target = to.GetStream();
        var buffer = new byte[64 << 10];
        while (await source.ReadAsync(buffer) is var length and > 0)
            await target.WriteAsync(await edit(buffer.AsMemory(0, length)));
    }

    /// <summary>Tells a WebSocket message from a pong and from HTTP.</summary>
    static bool IsBinaryFrame(ReadOnlySpan<byte> bytes) => bytes is [0x82, ..];

    /// <summary>Empty unless the bytes are one whole message.</summary>
    static ReadOnlySpan<byte> BodyOf(ReadOnlySpan<byte> frame) => frame switch
    {
        [0x82, < 126 and var length, .. var body] when length == body.Length => body,
        [0x82, 126, var high, var low, .. var body] when (high << 8 | low) == body.Length => body,
        _ => default,
    };

    async Task<ReadOnlyMemory<byte>> EditAsync(ReadOnlyMemory<byte> bytes)
    {
        if (silence is { } holding)
        {
            if (IsBinaryFrame(bytes.Span)) held.Set();
            await holding.Task;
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
