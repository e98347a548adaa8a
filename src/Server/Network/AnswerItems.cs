using Google.Protobuf;
using Google.Protobuf.Collections;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Fills the item lists that an answer declares, so that no handler has to.</summary>
sealed class AnswerItems(GuildStore guilds)
{
    public void Fill(IMessage answer, Player player) => ForEachList(answer, player, (list, inventory, isComplete) =>
    {
        var changed = inventory.TakeUnsent();
        list.Clear();
        list.Add((isComplete ? inventory.All : changed).Select(item => item.ToItemParam()));
    });

    /// <summary>Brings the totals of a repeated answer up to date.</summary>
    public void Refresh(IMessage answer, Player player) => ForEachList(answer, player, (list, inventory, isComplete) =>
    {
        var items = isComplete
            ? inventory.All.Select(item => item.Item)
            : list.Select(item => item.ToInventoryItemData());
        var totals = items.Select(item => new ItemTransaction(item, inventory.GetAmount(item)).ToItemParam()).ToList();
        list.Clear();
        list.Add(totals);
    });

    void ForEachList(IMessage answer, Player player, Action<RepeatedField<ItemParam>, Inventory, bool> fill)
    {
        if (answer is IPlayerItems own)
            fill(own.Item, player.Inventory, answer is IAllPlayerItems);
        if (answer is IGuildItems shared && guilds.Of(player) is { } guild)
            fill(shared.GuildItem, guild.Inventory, answer is IAllGuildItems);
    }
}
