/** Refuses versions that write things in another way. */
export function checkVersion(version = "3.8"): void {
  const beta = /^3\.8\.(0|1)\d(?!\d)/;
  if (!/^3\.8(?!\d)/.test(version) || beta.test(version)) throw new Error(`version ${version} can't be read, only 3.8`);
}
