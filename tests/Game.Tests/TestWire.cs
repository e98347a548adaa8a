using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The cable between the game and its server. Tests pull it, hold it, and change what it says.</summary>
sealed class TestWire : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<Uri> server;
    readonly List<TcpClient> ends = [];
    readonly Dictionary<string, string> edits = [];
    volatile TaskCompletionSource? silence;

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
            silence = value ? new() : null;
        }
    }

    /// <summary>Changes what the server says over HTTP. Both texts must be equally long, or the rest would be out of place.</summary>
    public void Say(string instead, string of)
    {
        Assert.Equal(of.Length, instead.Length);
        lock (edits) edits[of] = instead;
    }

    public void Restore()
    {
        lock (edits) edits.Clear();
        (IsOpen, IsSilent) = (true, false);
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

    static async Task CopyAsync(TcpClient from, TcpClient to, Func<ReadOnlyMemory<byte>, Task<ReadOnlyMemory<byte>>> edit)
    {
        var (source, target, buffer) = (from.GetStream(), to.GetStream(), new byte[64 << 10]);
        while (await source.ReadAsync(buffer) is var length and > 0)
            await target.WriteAsync(await edit(buffer.AsMemory(0, length)));
    }

    async Task<ReadOnlyMemory<byte>> EditAsync(ReadOnlyMemory<byte> bytes)
    {
        if (silence is { } held) await held.Task;
        lock (edits)
        {
            if (edits.Count == 0) return bytes;
            var text = edits.Aggregate(Encoding.Latin1.GetString(bytes.Span), (said, edit) => said.Replace(edit.Key, edit.Value));
            return Encoding.Latin1.GetBytes(text);
        }
    }
}
