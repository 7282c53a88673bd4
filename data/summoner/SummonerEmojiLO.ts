const names = ["不戴表情", "笑脸", "眨眼", "墨镜", "爱心眼", "贪吃", "星星眼", "搞怪", "派对", "气呼呼", "脑袋开花", "小恶魔", "牛仔"];

/** A face for each boss, from the first; 0 takes the worn one off. */
export default names.map((jumpName, code) => ({
  code,
  jumpName,
  icon: `emoji/${code}`,
  Click_damage: code && 5,
  buff: code ? [[1, 500 * code], [2, 4000 * code]] : [],
  unlockLevel: 5 * code,
}));
