export enum BtParserStatusType {
  Active = 0, Inactive = 1, Complete = 2,
}

/** How a hit decorator plays its branches. */
export enum CompositeType {
  Sequence = 0, Parallel = 1,
}

/** Whether a parallel node ends with its first child or with its last. */
export enum ParallelResultBtType {
  Once = 0, All = 1,
}
