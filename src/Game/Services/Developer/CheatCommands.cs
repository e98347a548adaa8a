using System.Collections;
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>The server's developer commands, written and answered in JSON.</summary>
static class CheatCommands
{
    static readonly JsonFormatter Formatter = new(JsonFormatter.Settings.Default.WithFormatDefaultValues(true));

    public static IEnumerable<Command> All => Commands.All
        .Where(command => command is { IsForDevelopers: true, Request: not null })
        .OrderBy(command => $"{command.Code}", StringComparer.Ordinal);

    /// <summary>
    /// The first template of a kind has to read what its messages consist of, which takes longer than a frame: so they
    /// are all made once in the background.
    /// </summary>
    public static Task PrepareAsync() => Task.Run(() =>
    {
        foreach (var command in All) Template(command);
    });

    /// <summary>A request that shows all its fields, with one entry in each list of records.</summary>
    public static string Template(Command command) => Formatter.Format(Sample(DescriptorOf(command)));

    /// <exception cref="IOException">The text is no such request.</exception>
    /// <exception cref="NetworkException">The server refuses.</exception>
    public static async Task<IMessage> SendAsync(INetworkService network, Command command, string json)
    {
        var request = DescriptorOf(command).Parser.ParseJson(json);
        var send = typeof(CheatCommands)
            .GetMethod(nameof(SendTypedAsync), BindingFlags.Static | BindingFlags.NonPublic);
        return await (Task<IMessage>)send!.MakeGenericMethod(command.Response!).Invoke(null, [network, request])!;
    }

    static async Task<IMessage> SendTypedAsync<TResponse>(INetworkService network, IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new() =>
        await network.SendNetworkMessageAsync(request, IsShared(request));

    /// <summary>Pressed again while the first still waits for a connection, these are sent only once.</summary>
    static bool IsShared(IMessage request) => request is CreateEventCheatRequest or UpdateEventCheatRequest
        or ProgressQuestTasksCheatRequest or ProgressGuildProjectTasksCheatRequest
        or SkipOrderTimesCheatRequest or SkipBuildingTimesCheatRequest;

    static MessageDescriptor DescriptorOf(Command command) =>
        ((IMessage)Activator.CreateInstance(command.Request!)!).Descriptor;

    static IMessage Sample(MessageDescriptor type)
    {
        var message = type.Parser.ParseFrom(ByteString.Empty);
        foreach (var field in type.Fields.InFieldNumberOrder())
        {
            if (field is not { FieldType: FieldType.Message, IsMap: false }) continue;
            if (field.IsRepeated) ((IList)field.Accessor.GetValue(message)).Add(Sample(field.MessageType));
            else field.Accessor.SetValue(message, Sample(field.MessageType));
        }
        return message;
    }
}
