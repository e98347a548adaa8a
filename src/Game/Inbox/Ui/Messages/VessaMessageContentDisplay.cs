/*
 * Lists the item transactions of a message in a two-column grid, with a button to delete it. The
 * constructor places a fixed set of rows, and Show refills them for each message instead of
 * creating new ones.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>A receipt: what it lists has been credited or taken already.</summary>
sealed class VessaMessageContentDisplay : AMessageContentDisplay<VessaMessage>
{
    const int Rows = 8;

    readonly ItemTransactionDisplay[] rows =
        [.. Enumerable.Range(0, Rows).Select(_ => new ItemTransactionDisplay(size: 66) { AlignX = Align.Start })];

    public VessaMessageContentDisplay() : base(VessaMessage.CreateReadMessage)
    {
        Body.Add(new Grid { Columns = 2, Spacing = new(18, 9), Children = rows });
        Buttons.Add(new DeleteMessageButton(() => ShownMessageId));
    }

    protected override void Show(VessaMessage message)
    {
        var items = message.Body.Item;
        // The surplus is only logged: with 10 items the first 8 are shown and the last 2 left out.
        if (items.Count > Rows)
            Log.Warning<VessaMessageContentDisplay>($"Message contains more transactions ({items.Count}) than "
                + $"available displays. Displaying only the first {Rows} transactions.");

        foreach (var (index, row) in rows.Index())
        {
            // With 3 items, rows 0 to 2 are filled and 3 to 7 disabled, which clears what a longer
            // message left there.
            if (index < items.Count) row.DisplayTransaction(items[index].ToItemTransaction());
            else row.DisableDisplay();
        }
    }
}
