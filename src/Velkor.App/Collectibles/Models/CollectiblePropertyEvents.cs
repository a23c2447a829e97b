namespace Velkor.Collectibles;

/// <summary>A mark on a card has changed, at the backend and on the model.</summary>
public sealed record CollectiblePropertyUpdatedModel(CollectibleModel collectible, bool newValue) : IEventModel;

/// <summary>Nobody sends this one: listen to the events of the single marks.</summary>
public abstract class CollectiblePropertyUpdatedEvent : Event<CollectiblePropertyUpdatedModel>;

public sealed class CollectiblePropertyFavoriteUpdatedEvent : CollectiblePropertyUpdatedEvent;

public sealed class CollectiblePropertyLockedUpdatedEvent : CollectiblePropertyUpdatedEvent;

public sealed class CollectiblePropertyWishlistUpdatedEvent : CollectiblePropertyUpdatedEvent;

public sealed class CollectiblePropertyTradelistUpdatedEvent : CollectiblePropertyUpdatedEvent;

public sealed class CollectiblePropertyFlaggedUpdatedEvent : CollectiblePropertyUpdatedEvent;
