// The game keeps one client, one event bus and one account for the whole process, so its tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
