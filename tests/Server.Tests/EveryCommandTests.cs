/*
 * Sends the server every command code, to show that each is either answered or refused with
 * CommandFailed. Sent holds the commands that have a request class, which Filled can create and
 * fill by reflection, and the remaining codes go out as bare requests. Each test uses one client
 * throughout, so a command also meets whatever the earlier ones have done to the player.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Goes through all commands without meaning any.</summary>
public class EveryCommandTests
{
    /// <summary>Clients learn the same from other answers.</summary>
    static readonly CommandCode[] Unused =
    [
        CommandCode.PlaceExpansion, CommandCode.InboxInfo, CommandCode.GuildProjectTournamentInfo, CommandCode.NpcInfo,
    ];

    /// <summary>
    /// Left out of the long run below, where one player has to last through all the other commands.
    /// </summary>
    static readonly CommandCode[] Farewells = [CommandCode.DeletePlayerCheat, CommandCode.UpdateGdprDeletionTimeCheat];

    /// <summary>
    /// GetInterface finds a generic interface by its name with the arity mark, which
    /// typeof(IRequest&lt;&gt;).Name supplies. Commands without a request type drop out here too.
    /// </summary>
    static readonly List<Command> Sent =
        [.. Commands.All.Where(command => command.Request?.GetInterface(typeof(IRequest<>).Name) is not null)];

    [Fact]
    public async Task What_no_client_sends_is_refused()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        var others = Enum.GetValues<CommandCode>().Except(Sent.Select(command => command.Code));
        foreach (var code in others.Append((CommandCode)1003))
        {
            await client.Send(new Request { CommandId = (int)code, SequenceNumber = 1000 });
            // The code stands on both sides so that a failure names the command.
            Assert.Equal((code, StatusCode.CommandFailed), (code, (StatusCode)(await client.Receive()).StatusCode));
        }
    }

    [Fact]
    public async Task Developer_commands_are_unknown_to_players()
    {
        await using var server = await TestServer.Start(prepare: server => server.IsForDevelopers = false);
        await using var client = await server.Join();
        foreach (var command in Sent.Where(command => command.IsForDevelopers))
            Assert.Equal(StatusCode.CommandFailed, await client.Refuse(Filled(command.Request!, value: 0)));
    }

    /// <summary>The server fails the test if it logs an error.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public async Task All_others_are_answered_whatever_they_hold(int value)
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        foreach (var command in Sent.ExceptBy(Farewells, command => command.Code))
        {
            var status = await client.Refuse(Filled(command.Request!, value));
            // CommandFailed is expected for the unused commands and for no others. Any other
            // status counts as an answer, be it success or a refusal.
            Assert.Equal(
                (command.Code, Unused.Contains(command.Code)), (command.Code, status == StatusCode.CommandFailed));
        }
    }

    /// <summary>
    /// Sets each field to something made from the value, going down into nested messages. A message
    /// type that contains itself would never come to an end, so requests must not hold one.
    /// </summary>
    static IMessage Filled(Type type, int value)
    {
        var message = (IMessage)Activator.CreateInstance(type)!;
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder())
        {
            // The accessors unbox what they are given, so the boxed type has to fit the field: a
            // long for Int64, while enums accept a plain int, even one they do not define.
            object content = field.FieldType switch
            {
                FieldType.Int64 => (long)value,
                FieldType.Bool => value != 0,
                FieldType.String => $"{value}\0%\uFFFE",
                FieldType.Bytes => ByteString.CopyFromUtf8($"{value}"),
                FieldType.Message => Filled(field.MessageType.ClrType, value),
                _ => value,
            };
            // A repeated field can't be set as a whole, so its list gets a single element.
            if (field.IsRepeated)
                ((IList)field.Accessor.GetValue(message)).Add(content);
            else
                field.Accessor.SetValue(message, content);
        }
        return message;
    }
}
