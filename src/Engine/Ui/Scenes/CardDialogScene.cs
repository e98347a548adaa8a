/*
 * Shows a travel dialog in which two tabs share one row of cards. Choosing a tab hands its array
 * from Trips to the list, which has TripCard show the entries. The scroll bar is bound to that
 * same list, so it serves both tabs.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>A dialog with tabs and a row of cards.</summary>
sealed class CardDialogScene : View<string>
{
    /// <summary>
    /// The outer order must match the tabs below: 0 is by sea, 1 by air. Of the thirty sea trips
    /// every fourth is locked; trip 4 costs 480 and is the first of them.
    /// </summary>
    static readonly Trip[][] Trips =
    [
        [.. Enumerable.Range(1, 30).Select(trip => new Trip("sailboat", $"Trip {trip}", trip * 120, trip % 4 == 0))],
        [
            new("plane", "Over the bay", 900, false),
            new("airliner", "Far away, to an island with a very long name", 2400, true),
        ],
    ];

    readonly RecyclingList<Trip, TripCard> trips = new()
    {
        Direction = Axis.Horizontal, Padding = new(24, 21), Spacing = 24,
    };

    public CardDialogScene() => Children =
    [
        new DialogFrame
        {
            Width = 1500, Height = 768, Icon = "compass", Title = "Travel",
            Children =
            [
                new Tabs(new("sailboat", "By sea"), new("plane", "By air"))
                {
                    Changed = tab => trips.Items = Trips[tab],
                },
                new Panel { Grow = 1, Style = Plates.Tray, Children = [trips] },
                new ScrollBar(trips),
            ],
        },
    ];

    sealed record Trip(string Icon, string Name, int Price, bool IsLocked);

    sealed class TripCard : ListCell<Trip>
    {
        readonly IconView icon = new(size: 165);
        readonly Label name = new() { Style = TextStyles.Heading, Height = 45, MaxLines = 1 };
        readonly Card card;
        readonly Button price = new() { Icon = "coin", Colors = Palette.Green };

        public TripCard()
        {
            Width = 285;
            // The empty node grows to take up spare height and so pushes the price to the bottom
            // of the card.
            Children = [card = new Card { Children = [new CardStage(icon), name, new UiNode { Grow = 1 }, price] }];
        }

        /// <summary>
        /// Sets whatever differs between trips, also when unlocked, because a cell may have shown a
        /// locked trip before.
        /// </summary>
        protected override void Fill(Trip trip)
        {
            icon.Icon = trip.Icon;
            name.Text = trip.Name;
            price.Label.Text = $"{trip.Price}";
            card.IsLocked = trip.IsLocked;
            price.IsAvailable = !trip.IsLocked;
        }
    }
}
