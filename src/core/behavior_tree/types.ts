export enum BtParserStatusType {
  Active = 0, Inactive = 1, Complete = 2,
}

/** How a hit decorator plays its branches. */
export enum CompositeType {
  Sequence = 0, Parallel = 1,
}

/** Whether one finished child settles a parallel node, or all of them. */
export enum ParallelResultBtType {
  Once = 0, All = 1,
}
