namespace Velkor.Caching;

/// <summary>How much room the pictures kept on the disk may take, as the person chose.</summary>
public enum CacheMode { Medium, High }
