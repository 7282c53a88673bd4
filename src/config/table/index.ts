export * from "./columns";
export * from "./define";
