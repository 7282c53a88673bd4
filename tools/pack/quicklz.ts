export { compress } from "@/extension/zlib/compress";
