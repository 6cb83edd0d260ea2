export const brandPalette = {
  mauve: "#5A2F43",
  rosyBrown: "#B38F90",
  paleChestnut: "#D9B8B9",
  mistyRose: "#F2DFE0",
};

/** Every colour of ours in the light scheme; `darkTokens` has the same names. Style sheets read them as `--zarnel-…`. */
export const lightTokens = {
  page: "#FAF7F7",
  surface: "#FFFFFF",
  surface2: "#FBF5F5",
  hover: "#F7EFF0",
  border: "#E6DCDD",
  text: "#2B2226",
  textDim: "#6B5F64",
  accent: brandPalette.mauve,
  accentSoft: brandPalette.mistyRose,
  onAccentSoft: brandPalette.mauve,
  nav: brandPalette.mauve,
  navText: brandPalette.mistyRose,
  navHover: "rgba(242, 223, 224, 0.08)",
  navActive: "rgba(242, 223, 224, 0.14)",
  navLine: "rgba(242, 223, 224, 0.16)",
  focusRing: "rgba(90, 47, 67, 0.22)",
  logoCard: "#FFFFFF",
  success: "#2F7D5B",
  successBg: "#E9F3EE",
  warning: "#8A5A0B",
  warningBg: "#F6EEE2",
  danger: "#B3261E",
  dangerBg: "#F9E6E5",
  info: "#3B6E8F",
  infoBg: "#E7EFF4",
  neutral: "#6B5F64",
  neutralBg: "#F7EFF0",
};

export const darkTokens: typeof lightTokens = {
  page: "#1C1418",
  surface: "#2A1F24",
  surface2: "#241A1F",
  hover: "#33262C",
  border: "#4A3A41",
  text: brandPalette.mistyRose,
  textDim: brandPalette.rosyBrown,
  accent: brandPalette.paleChestnut,
  accentSoft: "#3A2630",
  onAccentSoft: brandPalette.mistyRose,
  nav: "#150E12",
  navText: brandPalette.mistyRose,
  navHover: "rgba(242, 223, 224, 0.08)",
  navActive: "rgba(242, 223, 224, 0.14)",
  navLine: "rgba(242, 223, 224, 0.16)",
  focusRing: "rgba(217, 184, 185, 0.3)",
  logoCard: "#FFFFFF",
  success: "#7FC3A3",
  successBg: "rgba(47, 125, 91, 0.22)",
  warning: "#E2B866",
  warningBg: "rgba(138, 90, 11, 0.25)",
  danger: "#F1928C",
  dangerBg: "rgba(179, 38, 30, 0.25)",
  info: "#8FB9D6",
  infoBg: "rgba(59, 110, 143, 0.25)",
  neutral: brandPalette.rosyBrown,
  neutralBg: "#33262C",
};

const variableName = (token: string) => `--zarnel-${token.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}`;

export const cssVarsFromTokens = (tokens: Record<string, string>) =>
  Object.fromEntries(Object.entries(tokens).map(([token, color]) => [variableName(token), color]));
