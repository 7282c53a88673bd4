const names = ["不戴表情", "微笑", "墨镜", "爱心眼", "大哭", "生气", "惊讶", "得意", "吐舌", "瞌睡", "星星眼", "火焰", "王冠"];

/** A face for each boss, from the first; 0 takes the worn one off. */
export default names.map((jumpName, code) => ({
  code,
  jumpName,
  icon: `emoji/${code}`,
  Click_damage: code && 5,
  buff: code ? [[1, 2000 * code], [2, 10000 * code]] : [],
  unlockLevel: 5 * code,
}));
