/*
 * Guards the table of commands that ties each code to its request and response. The tests go
 * through all codes or all commands by reflection, so a new command is checked without a new test.
 * They create empty answers to see whether the lists, buildings, grounds and buffs in them are
 * also offered through the shared interfaces.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Kestrel.Tidewood.Protocol.Tests;

public class CommandsTests
{
    [Fact]
    public void Each_code_has_its_own_number()
    {
        // GetValues returns an entry for each name, so two names with the same number show up as a
        // duplicate.
        Assert.Distinct(Enum.GetValues<CommandCode>());
        Assert.Distinct(Enum.GetValues<StatusCode>());
    }

    [Fact]
    public void Each_code_but_the_placeholders_has_its_messages()
    {
        // The comparison below minds the order, so these must stand in the order of their numbers,
        // as GetValues returns them.
        CommandCode[] placeholders =
        [
            CommandCode.Undefined, CommandCode.UndefinedClient, CommandCode.KickNotification,
            CommandCode.UndefinedCheat,
        ];

        Assert.Equal(placeholders, Enum.GetValues<CommandCode>().Where(code => !HasMessages(code)));

        // Notifications are never answered.
        static bool HasMessages(CommandCode code) => Commands.Of(code) is { } command
            && (command.Request != null && command.Response != null || code.ToString().EndsWith("Notification"));
    }

    /// <summary>
    /// Commands without a response are skipped. For the others, each list of items must be
    /// reachable through exactly one of the two interfaces: none means it is undeclared, both that
    /// its owner is unclear.
    /// </summary>
    [Fact]
    public void Each_item_list_of_an_answer_is_declared_as_the_players_or_the_guilds() =>
        Assert.All(Commands.All.Select(command => command.Response).OfType<Type>(), type =>
        {
            var answer = (IMessage)Activator.CreateInstance(type)!;
            var lists = answer.Descriptor.Fields.InFieldNumberOrder()
                .Select(field => field.Accessor.GetValue(answer)).OfType<IEnumerable<ItemParam>>();
            object?[] declared = [(answer as IPlayerItems)?.Item, (answer as IGuildItems)?.GuildItem];
            // Compares by reference because the lists of a new answer are all empty and would
            // equal each other by content.
            Assert.All(lists, list => Assert.Single(declared, one => ReferenceEquals(one, list)));
        });

    [Fact]
    public void Each_building_ground_and_buff_of_an_answer_is_declared_so_that_the_client_takes_it_over()
    {
        Type[] ownSteps = [typeof(PlayerGameStateResponse), typeof(OtherPlayerGameStateResponse)];
        // The two game state answers are excepted, so they may hold these fields without the
        // interfaces.
        Assert.All(Commands.All.Select(command => command.Response).OfType<Type>().Except(ownSteps), type =>
        {
            var answer = (IMessage)Activator.CreateInstance(type)!;
            var fields = answer.Descriptor.Fields.InFieldNumberOrder()
                .Where(field => field.JsonName != "failedBuilding"); // It is as it was.
            // The first condition that fits a field decides. Repeated fields need the interface
            // for several, single ones that for one; for example, a repeated BuildingParam asks
            // for IChangedBuildings. A field that fits none of the conditions passes.
            Assert.All(fields, field => Assert.True(
                field.FieldType == FieldType.Message && field.MessageType.ClrType == typeof(BuildingParam)
                    ? field.IsRepeated ? answer is IChangedBuildings : answer is IChangedBuilding
                : field.FieldType == FieldType.Message && field.MessageType.ClrType == typeof(BuildingGroundParam)
                    ? field.IsRepeated ? answer is IChangedGrounds : answer is IChangedGround
                : field.JsonName == "removedBuffId" ? answer is IRemovedBuffs
                : field.JsonName is not ("buffId" or "addedBuffId") || answer is IAddedBuffs, field.FullName));
        });
    }

    [Fact]
    public void A_request_promises_the_response_of_its_own_command() =>
        Assert.All(Commands.All, command =>
        {
            // Finds the closed form of the generic interface by its name, whose first type
            // argument is the promised response. Requests that lack the interface, and commands
            // without a request, are passed over.
            if (command.Request?.GetInterface(typeof(IRequest<>).Name) is { } request)
                Assert.Equal(command.Response, request.GenericTypeArguments[0]);
        });

    [Fact]
    public void A_command_is_found_by_its_code_and_by_each_of_its_messages()
    {
        var inbox = Commands.Of(CommandCode.DeleteInboxMessage)!;

        Assert.Equal(typeof(DeleteInboxMessagesRequest), inbox.Request);
        Assert.Equal(typeof(DeleteInboxMessagesResponse), inbox.Response);
        Assert.Same(inbox, Commands.Of<DeleteInboxMessagesRequest>());
        Assert.Same(inbox, Commands.Of<DeleteInboxMessagesResponse>());
        // A number without a command gives null, since it may be any value, but a type that is no
        // message of a command throws.
        Assert.Null(Commands.Of((CommandCode)1003));
        Assert.Throws<ArgumentException>(Commands.Of<ItemParam>);
    }

    [Theory]
    [InlineData(CommandCode.SetKeyValue, true, false)]
    [InlineData(CommandCode.PlayerGameState, false, false)]
    [InlineData(CommandCode.AddItemsCheat, false, true)]
    public void A_command_tells_how_it_travels(CommandCode code, bool survivesLostConnection, bool isForDevelopers)
    {
        var command = Commands.Of(code)!;

        Assert.Equal(
            (survivesLostConnection, isForDevelopers), (command.SurvivesLostConnection, command.IsForDevelopers));
    }
}
