using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

sealed class BuffService : GameService, IBuffService
{
    readonly Value<IReadOnlyList<BuffType>> active = new([]);
    readonly List<int> fromServer = [];
    readonly List<int[]> fromHere = [];

    public IValue<IReadOnlyList<BuffType>> Active => active;

    public IDisposable Grant(IEnumerable<Id<BuffType>> buffs)
    {
        int[] grant = [.. buffs.Select(buff => buff.Value)];
        fromHere.Add(grant);
        Combine();
        return new Finally(() =>
        {
            fromHere.Remove(grant);
            Combine();
        });
    }

    public void Replace(IEnumerable<int> grants)
    {
        fromServer.Clear();
        fromServer.AddRange(grants);
        Combine();
    }

    /// <summary>Takes the changes out of any answer or push: they are in fields of always the same names.</summary>
    public void Take(IMessage message)
    {
        if (message is PlayerGameStateResponse) return; // It has its own step.
        var removed = Ids(message, "removedBuffId");
        int[] added = [.. Ids(message, "buffId"), .. Ids(message, "addedBuffId")];
        if (removed.Count + added.Length == 0) return;
        foreach (var buff in removed) fromServer.Remove(buff);
        fromServer.AddRange(added);
        Combine();
    }

    protected override void Initialize() => Get<IBalancingDataService>().Watch(_ => Combine());

    static IReadOnlyCollection<int> Ids(IMessage message, string field) =>
        message.Descriptor.FindFieldByName(field)?.Accessor.GetValue(message) as IReadOnlyCollection<int> ?? [];

    void Combine()
    {
        var grants = fromServer.Concat(fromHere.SelectMany(grant => grant));
        active.Current = [.. grants.Select(id => Design.Buffs.Find(new(id))).OfType<BuffType>()];
    }
}
