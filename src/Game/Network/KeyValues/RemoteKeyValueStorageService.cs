using System.Globalization;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.KeyValues;

/// <summary>Values of the player have changed, here or on the server.</summary>
public sealed record RemoteKeyValueStorageUpdatedEvent : IGameEvent;

/// <summary>Small values that follow the player to other machines. See <see cref="RemoteKeys"/>.</summary>
public interface IRemoteKeyValueStorageService
{
    bool HasPendingChanges { get; }

    /// <summary>The default if nothing is stored, or something of another kind.</summary>
    T Get<T>(Setting<T> setting);

    /// <summary>Counts at once, and is saved by itself. Changes of the same frame travel together.</summary>
    void Set<T>(Setting<T> setting, T value);

    /// <summary>Ends when the server has all changes made so far.</summary>
    /// <exception cref="NetworkException">The server refused a value. It has its former one again.</exception>
    Task SavePendingChangesAsync();
}

sealed class RemoteKeyValueStorageService : GameService, IRemoteKeyValueStorageService
{
    const int MaxRetryDelay = 30, RetriesPerWarning = 5;

    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    readonly Dictionary<string, string> values = [], pending = [];
    Task? saving;

    public bool HasPendingChanges => pending.Count > 0;

    public T Get<T>(Setting<T> setting) =>
        values.TryGetValue(setting.Key, out var text) && Parse(text, setting.Default) is T value
            ? value
            : setting.Default;

    public void Set<T>(Setting<T> setting, T value)
    {
        var text = Convert.ToString(value is bool flag ? Convert.ToInt32(flag) : value, Invariant) ?? "";
        if (values.GetValueOrDefault(setting.Key) == text) return;
        values[setting.Key] = pending[setting.Key] = text;
        if (saving is not { IsCompleted: false }) Guard.InBackground(SavePendingChangesAsync);
        Events.SendEvent(new RemoteKeyValueStorageUpdatedEvent());
    }

    public Task SavePendingChangesAsync()
    {
        if (saving is { IsCompleted: false }) return saving;
        return HasPendingChanges ? saving = SaveAsync() : Task.CompletedTask;
    }

    /// <summary>Replaces all values. Pending changes are newer than the server's, and stay.</summary>
    public void SetRemoteKeyValues(IEnumerable<KeyValueParam> pairs)
    {
        values.Clear();
        foreach (var pair in pairs) values[pair.Key] = pair.Value;
        foreach (var (key, value) in pending) values[key] = value;
        Events.SendEvent(new RemoteKeyValueStorageUpdatedEvent());
    }

    /// <summary>Null unless the text is a value of the same kind as <paramref name="kind"/>.</summary>
    static object? Parse(string text, object? kind) => kind switch
    {
        bool when int.TryParse(text, NumberStyles.Any, Invariant, out var number) => number == 1,
        int when int.TryParse(text, NumberStyles.Any, Invariant, out var number) => number,
        long when long.TryParse(text, NumberStyles.Any, Invariant, out var number) => number,
        float when float.TryParse(text, NumberStyles.Any, Invariant, out var number) => number,
        _ => text,
    };

    async Task SaveAsync()
    {
        await Loop.NextFrame();
        NetworkException? firstRefusal = null;
        while (HasPendingChanges)
        {
            var sent = pending.Select(pair => new KeyValueParam { Key = pair.Key, Value = pair.Value }).ToList();
            var refusal = await SendAsync(sent);
            foreach (var pair in sent)
                if (pending[pair.Key] == pair.Value) pending.Remove(pair.Key);
            if (refusal is null) continue;
            firstRefusal ??= refusal;
            await ReloadAsync();
        }
        if (firstRefusal is not null) throw firstRefusal;
    }

    /// <summary>If this is refused too, the next login brings the server's values. Saving goes on.</summary>
    async Task ReloadAsync()
    {
        try
        {
            SetRemoteKeyValues((await SendUntilAnsweredAsync(new KeyValueInfoRequest())).KeyValue);
        }
        catch (NetworkException refusal)
        {
            Log.Warning<RemoteKeyValueStorageService>($"The values can't be reloaded: {refusal.Message}");
        }
    }

    /// <summary>After a refusal the pairs are sent one by one, so that only the refused one is lost.</summary>
    async Task<NetworkException?> SendAsync(IReadOnlyList<KeyValueParam> pairs)
    {
        try
        {
            await SendUntilAnsweredAsync(new SetKeyValueRequest { KeyValue = { pairs } });
            return null;
        }
        catch (NetworkException refusal) when (pairs is [var only])
        {
            Log.Warning<RemoteKeyValueStorageService>($"{only.Key} isn't saved: {refusal.Message}");
            return refusal;
        }
        catch (NetworkException)
        {
            NetworkException? refusal = null;
            foreach (var pair in pairs) refusal = await SendAsync([pair]) ?? refusal;
            return refusal;
        }
    }

    async Task<TResponse> SendUntilAnsweredAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new()
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return await Get<INetworkService>().SendNetworkMessageAsync(request);
            }
            catch (Exception failure) when (failure is not (NetworkException or OperationCanceledException))
            {
                Log.Warning<RemoteKeyValueStorageService>($"Could not send preferences due to {failure.Message}");
                if (attempt % RetriesPerWarning == 0)
                    Log.Warning<RemoteKeyValueStorageService>($"Retried to send {attempt} times");
                await Loop.Delay(Math.Min(attempt, MaxRetryDelay));
            }
        }
    }
}
