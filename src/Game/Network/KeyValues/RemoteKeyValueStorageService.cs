using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.KeyValues;

/// <summary>Values of the player have changed, here or on the server.</summary>
public sealed record RemoteKeyValueStorageUpdatedEvent : IGameEvent;

/// <summary>Small values that follow the player to other machines: numbers, texts, yes or no. Their keys are in <see cref="RemoteKeys"/>.</summary>
public interface IRemoteKeyValueStorageService
{
    /// <summary>The default if nothing is stored, or something of another kind.</summary>
    T Get<T>(Setting<T> setting);

    /// <summary>Counts at once, and is saved by itself. Changes of the same frame travel together.</summary>
    void Set<T>(Setting<T> setting, T value);

    /// <summary>Ends when the server has all changes made so far.</summary>
    Task SavePendingChangesAsync();
}

sealed class RemoteKeyValueStorageService : GameService, IRemoteKeyValueStorageService
{
    readonly Dictionary<string, string> values = [], pending = [];
    Task saving = Task.CompletedTask;

    public T Get<T>(Setting<T> setting)
    {
        if (!values.TryGetValue(setting.Key, out var text)) return setting.Default;
        try
        {
            return typeof(T) == typeof(bool)
                ? (T)(object)(text == "1")
                : (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            return setting.Default;
        }
    }

    public void Set<T>(Setting<T> setting, T value)
    {
        var text = value is bool yes ? yes ? "1" : "0" : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        if (values.GetValueOrDefault(setting.Key) == text) return;
        values[setting.Key] = pending[setting.Key] = text;
        Events.SendEvent(new RemoteKeyValueStorageUpdatedEvent());
        if (saving.IsCompleted) saving = SaveAsync();
    }

    public Task SavePendingChangesAsync() => saving;

    /// <summary>What the server doesn't know yet is newer than what it tells.</summary>
    public void SetAll(IEnumerable<KeyValueParam> pairs)
    {
        values.Clear();
        foreach (var pair in pairs) values[pair.Key] = pair.Value;
        foreach (var (key, value) in pending) values[key] = value;
        Events.SendEvent(new RemoteKeyValueStorageUpdatedEvent());
    }

    async Task SaveAsync()
    {
        await Loop.NextFrame();
        while (pending.Count > 0)
        {
            var sent = pending.Select(pair => new KeyValueParam { Key = pair.Key, Value = pair.Value }).ToList();
            await SendAsync(sent);
            foreach (var pair in sent)
                if (pending[pair.Key] == pair.Value) pending.Remove(pair.Key);
        }
    }

    /// <summary>One value that the server refuses mustn't take the others with it.</summary>
    async Task SendAsync(IReadOnlyCollection<KeyValueParam> pairs)
    {
        try
        {
            await Get<INetworkService>().Send(new SetKeyValueRequest { KeyValue = { pairs } });
        }
        catch (NetworkException) when (pairs.Count > 1)
        {
            foreach (var pair in pairs) await SendAsync([pair]);
        }
        catch (NetworkException refusal)
        {
            Log.Error<RemoteKeyValueStorageService>($"{pairs.Single().Key} isn't saved: {refusal.Message}");
        }
    }
}
