namespace LastCamp.Service.Gathering;

/// <summary>What the lobby does with one kind of message of players or of battles. Some need no answer.</summary>
readonly record struct Command<TFrom>(MessageParser Parser, Func<TFrom, IMessage, IMessage?> Does)
{
    internal static Command<TFrom> For<T>(Func<TFrom, T, IMessage?> does) where T : IMessage<T>, new() =>
        new(new MessageParser<T>(static () => new T()).WithDiscardUnknownFields(true), (from, message) => does(from, (T)message));
}
