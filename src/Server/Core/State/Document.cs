using System.Text.Json;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>One stored state of one owner. Changes are found by comparing its JSON with what was saved.</summary>
sealed class Document<T>(OwnerRows rows, Ledger ledger) : ITracked where T : class, IState, new()
{
    T? value;
    byte[] saved = [];

    public T Value
    {
        get
        {
            value ??= Load();
            ledger.Track(this);
            return value;
        }
    }

    public bool IsChanged => value != null && !Serialize(value).AsSpan().SequenceEqual(saved);

    public void Save()
    {
        if (value is null)
            return;
        var json = Serialize(value);
        if (json.AsSpan().SequenceEqual(saved))
            return;
        ledger.OnUndo(Discard);
        if (json.Length > T.MaxSize && json.Length > saved.Length)
            throw new Refused(StatusCode.InvalidData);
        rows.WriteDocument(T.Domain, json);
        saved = json;
    }

    public void Discard() => value = null;

    T Load()
    {
        var loaded = rows.ReadDocument(T.Domain) is { } json
            ? JsonSerializer.Deserialize<T>(json, StoredJson.Options)!
            : new();
        // A document in an older form is rewritten with its first change, not because somebody looked at it.
        saved = Serialize(loaded);
        ledger.OnUndo(Discard);
        return loaded;
    }

    static byte[] Serialize(T state) => JsonSerializer.SerializeToUtf8Bytes(state, StoredJson.Options);
}
