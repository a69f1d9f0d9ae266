/*
 * Turns the theme's values and the base areas into an ordered list of rules for colours, sizes and
 * shapes. Each group function derives narrower areas from the page, the panel or the paper with
 * `inner`, so that a colour the theme leaves out is inherited or replaced by a readable one, and
 * then spreads the styles of those areas into rules. A value the theme lacks is undefined and
 * writes nothing, so many rules need no condition. `when` guards rules that would otherwise write
 * fixed values or depend on a second key. Selectors have no specificity, so the order decides
 * every conflict between normal declarations here.
 */
import { flatten, mix, readable } from '#view/colours';
import type { Area } from './Area';
import type { BaseAreas } from './baseAreas';
import type { Rule, Style } from './Rule';
import type { ThemeValues } from './ThemeValues';

/** The elements with a `--surface` background that can lie on the page or inside a coloured area. */
const panels = [
  '.module-content-region',
  '#hiddenContentRegion',
  '#design-view-container',
  '#app-splash-screen',
  '.module-content-popup',
  '.attachment-preview-view',
  '.login-column',
  '.login-in-loader',
  '.modal-window',
  'aside.docking-window',
  '.smartbanner',
  '.prefprofiler-view',
  '.dropdown',
  '.tooltip',
  '.toast',
  '.tile.active',
  '.tile .attachment',
  '.tile-slide-in-menu',
  '.SelectedItemPopupView',
  '.SlideInDashboardView .dashboard-module',
  '.file-icon',
  'input:not([type="checkbox"], [type="radio"])',
  'select',
  'textarea',
];
/**
 * Kept apart from the other papers because these also get padding and round corners when the
 * panel's colour differs from white.
 */
const messageBodies = ['.msg-body', '.message-frame'];
/**
 * Form fields are listed in `panels` too. Those on a document page are named again here, so that
 * the later paper rule turns them back to white.
 */
const papers = [...messageBodies, '.pdf-page', '.pdf-page :is(input, select, textarea)', '.print-view'];
/** Headings take the theme's heading style, except on paper and in the areas that have a text colour of their own. */
const themable = ':not(:is(.msg-body, .print-view, .mail-category, .panel-header, .preview-toolbar, .tooltip) *)';

const listTile = '.tile:not(.attachment)';
const currentFolder = '.folders [aria-current]';
/**
 * The splash screen is also one of the `panels`, so the loading rules must come after the panel
 * rule to win.
 */
const loadingScreens = ['#app-splash-screen', '.main-page-loader'];
const buttonsOf = (bar: string) => `${bar} .actionbtn:not(.clear-btn)`;
const toolbarButtons = ['.msg-actionbar', '.module-action-bar'].map(buttonsOf);
/**
 * The compose bar takes part in the icon radius and the icon box, but not in
 * `ToolbarIconForeColor`, which goes to `toolbarButtons`.
 */
const allToolbarButtons = [...toolbarButtons, buttonsOf('.compose-actionbar')];

/** A border that changes no size. */
const outline = (colour: string | undefined): Style => ({ 'box-shadow': colour && `inset 0 0 0 1px ${colour}` });

/** Extends the background past the content on both sides. Unlike padding, a border moves no positioned child. */
const padded = (area: Area): Style => ({
  ...area.style,
  ...(area.background && {
    'margin-inline': 'calc(-1 * var(--space-near))',
    'border-inline': 'var(--space-near) solid transparent',
    'border-radius': 'var(--radius-control)',
  }),
});

/** The rules for colours, sizes and shapes. Each group is in order: a later rule overrides an earlier one. */
export function lookRules(theme: ThemeValues, areas: BaseAreas): Rule[] {
  // The order of the groups matters too. The panel rule in `pageRules` colours the active tile,
  // and `listRules` must follow it to put the highlight on top. In the same way `navigationRules`
  // overrides the heading colour of the portal name.
  const groups = [pageRules, buttonRules, toolbarRules, listRules, navigationRules, panelRules, sheetRules];
  return groups.flatMap((rules) => rules(theme, areas));
}

function pageRules(theme: ThemeValues, { page, panel, paper }: BaseAreas): Rule[] {
  // Tests whether the path is a usable web address. Without one, `--font` is undefined and the
  // application's own font stays.
  const hasFont = theme.url('DefaultFontPath', '/') !== undefined;
  const loading = panel.inner(
    theme.colour('WebAppLoadingScreenBackgroundColor'),
    theme.colour('WebAppLoadingForeColor'),
  );
  // Undefined for an unusable address. The rule that uses it needs its `when`, or the text
  // "undefined" would be written as the background.
  const loadingImage = theme.url('WebAppLoadingAnimation');
  const loginText = theme.colour('PortalLoginDetailColor');
  // The body sets the tokens that everything inherits. Panels state them again, so that a menu
  // inside a dark bar does not take the bar's white text, and papers follow because some elements
  // match both lists. The loading screens come later still.
  return [
    {
      on: 'body',
      style: {
        ...page.tokens,
        '--ground': page.palette.background,
        '--surface': panel.palette.background,
        '--tracking': theme.colour('TrackleafTrackingColor') ?? panel.palette.accent,
        '--frozen': theme.colour('TrackleafFrozenColor') ?? panel.palette.accent,
        '--fyeo': theme.colour('TrackleafFYEOColor') ?? panel.palette.accent,
        '--font': hasFont ? 'theme_font, "Helvetica Nue", Helvetica, Arial, sans-serif' : undefined,
      },
    },
    // Cards inside a panel are drawn on `--ground` with the panel's text, so there it must be close to the panel.
    { on: panels, style: { ...panel.tokens, '--ground': panel.shade(6) } },
    { on: '.only-icon > span', style: { '--ink': panel.palette.ink } },
    { on: '.modal-window', style: { '&::backdrop': { background: mix('black', 45) } } },
    { on: papers, style: { ...paper.tokens, '--surface': 'white' } },
    {
      when: panel.palette.background !== paper.palette.background,
      on: messageBodies,
      style: { background: 'white', padding: 'var(--space-inner)', 'border-radius': 'var(--radius-control)' },
    },
    { on: '.preview-picture', style: { 'background-color': 'white' } },
    {
      on: [`:is(h1, h2, h3)${themable}`, '.msg-header .subject', '.title-banner .portal-name'],
      style: { color: theme.colour('DefaultHeadingsForeColor') },
    },
    { on: `h1${themable}`, style: { 'font-size': theme.value('DefaultHeadingsFontSize', 'font-size') } },
    {
      when: theme.isSet('WebAppLoadingScreenBackgroundColor'),
      on: loadingScreens,
      style: { ...loading.style, '--link': loading.palette.ink, '--accent': loading.palette.ink },
    },
    {
      when: loadingImage !== undefined,
      on: loadingScreens,
      style: {
        '& .AjaxLoaderView::before': {
          'inline-size': '96px',
          'block-size': '96px',
          border: '0',
          'border-radius': '0',
          background: `${loadingImage} center / contain no-repeat`,
          animation: 'none',
        },
      },
    },
    { on: '.login-detail', style: { ...page.inner(undefined, loginText).style, '--accent': loginText } },
    { on: '.login-detail h2', style: { color: loginText } },
    {
      on: '.tooltipster-Pelvor',
      style: panel.inner(theme.colour('TooltipBackgroundColor'), theme.colour('TooltipForeColor')).style,
    },
  ];
}

function buttonRules(theme: ThemeValues, { panel }: BaseAreas): Rule[] {
  // The style of a button that stands out. With neither colour given, it is empty and the
  // application's own look remains.
  const primary = (backgroundKey: string, textKey: string): Style => {
    const background = theme.colour(backgroundKey);
    // White is tried first, where a plain area would keep the panel's text colour as long as it
    // can be read. On navy it stays white; on yellow `readable` has to find another. Flattening
    // matters for a translucent background, whose real colour depends on the panel behind it.
    const fallback = background && readable('white', flatten(background, panel.palette.background));
    return panel.inner(background, theme.colour(textKey) ?? fallback).controlStyle;
  };
  // One colour is enough: the palette fills in the other, from the panel or as a readable
  // substitute. The rule for the chosen button relies on this to swap the two.
  const normal = panel.inner(theme.colour('ButtonBackgroundColor'), theme.colour('ButtonForeColor'));
  // Its padding is checked as `padding-top`, which takes a single value, and then set on both
  // block sides.
  const newButton = '.new-newbutton > .btn';
  // `normal.style.color` is set as soon as the theme gives either button colour. With just a navy
  // `ButtonForeColor`, the chosen button becomes navy and its text takes the panel's background.
  // Its rule must follow that of `.btn-normal`, which would otherwise cover it.
  return [
    {
      on: '.btn-normal',
      style: {
        ...normal.controlStyle,
        'border-radius': theme.value('ButtonRadius', 'border-radius'),
        'box-shadow': theme.isTrue('ButtonShadowEnabled') ? '0 1px 3px #0006' : undefined,
      },
    },
    // Our own mark for the chosen button is the accent, which may now be the colour of all its neighbours.
    {
      when: Boolean(normal.style.color),
      on: '.btn-normal[aria-pressed="true"]',
      style: {
        'background-color': normal.palette.ink,
        color: normal.palette.background,
        'box-shadow': `inset 0 0 0 2px ${normal.palette.background}`,
      },
    },
    { on: '.btn-primary', style: primary('PrimaryButtonBackgrondColor', 'PrimaryButtonForeColor') },
    { on: newButton, style: { 'padding-block': theme.value('WebAppComposeButtonPadding', 'padding-top') } },
    {
      when: theme.isOn('WebAppComposeButtonUpperCase'),
      on: [newButton, '.send-btn'],
      style: { 'text-transform': 'uppercase' },
    },
    { on: '.send-btn', style: primary('WebAppComposeButtonBackgroundColor', 'WebAppComposeButtonForeColor') },
    {
      when: theme.isTrue('WebAppOverrideButtonTheme'),
      on: '.tile-slide-in-menu .item',
      style: { 'font-weight': '600' },
    },
  ];
}

/**
 * The toolbar keys colour the bars above 1280px and the mobile navigation keys colour them from
 * there down, so the two never meet. The icon box starts at 1025px and thus spans part of both
 * ranges.
 */
function toolbarRules(theme: ThemeValues, { page, panel }: BaseAreas): Rule[] {
  const [background, text] = [theme.colour('ToolbarBackgroundColor'), theme.colour('ToolbarButtonTextColor')];
  // This is the bar above a message. The compose bar takes the background without the text colour,
  // and the module bar is derived from the page instead of the panel.
  const bar = panel.inner(background, text);
  // Lies inside the bar, so its ink is the bar's text colour unless that cannot be read on the
  // box.
  const iconBox = bar.inner(theme.colour('ToolbarIconBackgroundColor'));
  // The browser hands the keyword "transparent" back unchanged, and a theme that uses it gets no
  // box.
  const hasIconBox = iconBox.background !== undefined && iconBox.background !== 'transparent';
  const narrowBar = panel.inner(theme.colour('WebAppMobileNavBackgroundColor'));
  const narrowText = theme.colour('WebAppMobileNavForeColor');
  // True even for a value that cannot be read as a colour. The bar then keeps its background, but
  // the icons still take `narrowText`.
  const hasNarrowBar = theme.isSet('WebAppMobileNavBackgroundColor');
  const itemBars = ['.msg-actionbar', '.compose-actionbar'];
  const icons = (color: string | undefined): Style => ({ '&::before': { color } });
  // Written twice for message buttons: on the icon itself, and as a token that sizes the box
  // behind it. A width of 40px gives a 40px box there, while buttons in the other bars fall back
  // to 28px.
  const width = theme.value('ToolbarIconWidth', 'width');
  const height = theme.value('ToolbarIconHeight', 'height');
  // When it is set, the icon is also at least one line high: with 30px, `1lh` comes to 30px.
  const lineHeight = theme.value('WebAppMessageToolbarIconLineHeight', 'line-height');
  const messageButtons = buttonsOf('.msg-actionbar');
  // Later rules refine earlier ones. At 1100px the icon box first gives the icons its own ink, and
  // then the "middle" rule replaces that with `narrowText` if the theme has one. Above 1280px
  // `ToolbarIconForeColor` does the same.
  return [
    { on: '.msg-actionbar', style: { 'border-radius': 'var(--radius-control)' } },
    { width: 'wide', on: '.msg-actionbar', style: bar.style },
    { width: 'wide', on: '.compose-actionbar', style: padded(panel.inner(background)) },
    { width: 'wide', on: '.module-action-bar', style: page.inner(background, text).style },
    {
      width: 'wide',
      on: allToolbarButtons,
      style: { '--icon-radius': theme.value('ToolbarIconRadius', 'border-radius') },
    },
    {
      width: 'wide',
      on: messageButtons,
      style: {
        '--icon-width': width,
        '--icon-height': height,
        '&::before': { 'inline-size': width, 'block-size': height },
      },
    },
    // An icon is a mask, which would cut away its own background. So the box behind it is a second pseudo-element.
    {
      when: hasIconBox,
      width: 'from1025',
      on: allToolbarButtons,
      style: {
        isolation: 'isolate',
        '&::before': { 'margin-inline': '0', color: iconBox.palette.ink },
        '&::after': {
          content: '""',
          position: 'absolute',
          'z-index': '-1',
          'inset-inline-start': 'var(--space-near)',
          'inline-size': 'var(--icon-width, 28px)',
          'block-size': 'var(--icon-height, 28px)',
          'border-radius': 'var(--icon-radius, 50%)',
          'background-color': iconBox.background,
        },
        '&:where(.only-icon)::after': { 'inset-inline-start': 'auto' },
        '&:where(.only-icon:hover, .only-icon:focus-visible)': { 'z-index': '3' },
      },
    },
    {
      when: hasIconBox,
      width: 'from1025',
      on: buttonsOf('.module-action-bar'),
      style: icons(text && readable(text, iconBox.palette.background, 'shape')),
    },
    {
      on: messageButtons,
      style: {
        // Checked as a plain length: the token takes no keyword such as "large".
        '--icon-size': theme.value('WebAppMessageToolbarIconFontSize', 'padding-top'),
        '&::before': { 'line-height': lineHeight, 'min-block-size': lineHeight && '1lh' },
      },
    },
    { width: 'wide', on: toolbarButtons, style: icons(theme.colour('ToolbarIconForeColor')) },
    { width: 'narrow', on: '.msg-actionbar', style: narrowBar.style },
    { width: 'narrow', on: '.compose-actionbar', style: padded(narrowBar) },
    { when: hasNarrowBar, width: 'middle', on: itemBars, style: narrowBar.inner(undefined, narrowText).style },
    { when: hasNarrowBar, width: 'middle', on: itemBars.map(buttonsOf), style: icons(narrowText) },
    { width: 'small', on: messageButtons, style: icons(theme.colour('WebAppMobileToolbarButtonForeColor')) },
  ];
}

function listRules(theme: ThemeValues, { page, panel }: BaseAreas): Rule[] {
  const tile = page.inner(theme.colour('WebAppMessageTileBackgroundColor'));
  // Has a text colour but no background of its own. Its style therefore leaves the tile's
  // background alone, including the one for hovering.
  const mail = tile.inner(undefined, theme.colour('WebAppMessageTileForeColor'));
  // Drawn as an inner shadow, which takes up no space. The corners lose their rounding so that the
  // line runs straight to both ends.
  const line = theme.colour('WebAppMessageTileBorderBottomColor');
  // A function, because the highlight lies on different areas: on the tile if the theme colours
  // tiles, otherwise on the panel or, for the font buttons, on the page.
  const highlight = (around: Area) =>
    around.inner(theme.colour('DefaultHighlightBackgroundColor'), theme.colour('DefaultHighlightForeColor'));
  const fyeo = theme.colour('TrackleafFYEOColor');
  // The active tile comes after the plain and the mail tiles, since it matches those selectors as
  // well. Without highlight colours its rule is empty, and a coloured tile shows `--accent-soft`.
  return [
    {
      when: tile.background !== undefined,
      on: listTile,
      style: {
        ...tile.style,
        'border-radius': '0',
        '&:where(:hover)': { 'background-color': tile.shade(8) },
        '&:where(.checked, .active)': { 'background-color': 'var(--accent-soft)' },
      },
    },
    { on: listTile, style: { 'box-shadow': line && `inset 0 -1px ${line}`, 'border-radius': line && '0' } },
    // Without a tile background, the active tile is a panel.
    { on: tile.background ? '.tile.mail' : '.tile.mail:not(.active)', style: mail.style },
    { on: `${listTile}.active`, style: highlight(tile.background ? mail : panel).style },
    { on: '.font-btn-set .checked', style: highlight(page).controlStyle },
    {
      on: '.mail-category',
      style: page.inner(theme.colour('WebAppMailCategoryBackgroundColor'), theme.colour('WebAppMailCategoryForeColor'))
        .style,
    },
    { on: '.mail > [fyeotype*="ass"]', style: { 'box-shadow': fyeo && `inset 5px 0 ${fyeo}` } },
    { on: ['.icon-fyeo', '[fyeotype*="ass"] .state'], style: { '&::before': { color: fyeo } } },
  ];
}

function navigationRules(theme: ThemeValues, { page }: BaseAreas): Rule[] {
  // Reads a pair of keys that share a prefix: "WebAppHeader" stands for
  // `WebAppHeaderBackgroundColor` and `WebAppHeaderForeColor`.
  const area = (around: Area, name: string) =>
    around.inner(theme.colour(`${name}BackgroundColor`), theme.colour(`${name}ForeColor`));
  // Once the banner has a text colour, the portal name follows it instead of the heading colour
  // from `pageRules`. Without one, `color` is undefined and the heading colour remains.
  const banner = ({ style }: Area): Style => ({
    ...style,
    '& :where(.portal-name, .back-link-text)': { color: style.color && 'inherit' },
  });
  const moduleBar = area(page, 'DashboardButton');
  const hasModuleBar = theme.isSet('PanelHeaderBackgroundColor');
  const hasMenu = theme.isSet('WebAppDashboardBackgroundColor');
  // A text colour without a background is ignored, and the folders then count as lying on the
  // page.
  const menu = hasMenu ? area(page, 'WebAppDashboard') : page;
  const folder = menu.inner(theme.colour('DefaultHighlightBackgroundColor'), theme.colour('PanelHeaderForeColor'));
  // The narrow banner comes before the general one, so at any width the header's colours win where
  // the theme gives them. The current folder gets two rules: the second adds just what the
  // selected-folder keys provide, over the general highlight.
  return [
    {
      when: theme.isSet('WebAppMobileNavBackgroundColor'),
      width: 'narrow',
      on: '.title-banner',
      style: banner(area(page, 'WebAppMobileNav')),
    },
    { on: '.title-banner', style: banner(area(page, 'WebAppHeader')) },
    { when: hasModuleBar, on: '.main-dashboard', style: moduleBar.style },
    {
      when: hasModuleBar,
      on: '.main-dashboard .dashboard-module.active',
      style: area(moduleBar, 'DashboardActiveButton').controlStyle,
    },
    { when: hasMenu, on: '.SlideInDashboardView', style: menu.style },
    { when: hasMenu, on: '.FolderSelector .folders', style: padded(menu) },
    { on: currentFolder, style: folder.controlStyle },
    { on: currentFolder, style: area(folder, 'WebAppDashboardSelectedFolder').controlStyle },
  ];
}

function panelRules(theme: ThemeValues, { page, panel }: BaseAreas): Rule[] {
  const hasHeaders = theme.isSet('PanelHeaderBackgroundColor');
  const header = panel.inner(theme.colour('PanelHeaderBackgroundColor'), theme.colour('PanelHeaderForeColor'));
  const border = theme.colour('PanelBorderColor');
  // The panel area has a background even when the theme sets none, namely the application's
  // surface. Using it here would draw a box around each part of the sheet, so without a theme
  // colour just the text is passed on, and `padded` adds no border.
  const sheetPanel = theme.colour('PanelBackgroundColor')
    ? panel
    : page.inner(undefined, theme.colour('PanelForeColor'));
  // A gradient from one colour to itself is a plain rectangle, here used as an image of the given
  // size in the centre.
  const stroke = (size: string) => `linear-gradient(var(--ink-soft) 0 0) center / ${size} no-repeat`;
  // A bar of 8 by 2 pixels is the minus sign. With one of 2 by 8 on top of it, the collapsed state
  // shows a plus.
  const [minus, upright] = [stroke('8px 2px'), stroke('2px 8px')];
  const isSquare = theme.is('PanelCollapserShape', 'square');
  // The collapsed rule changes nothing but the background, and depends on the rule before it for
  // size and position.
  return [
    {
      on: '.DOZ-Trackleaf .panel',
      style: { ...padded(sheetPanel), '--ground': sheetPanel.background && panel.shade(6) },
    },
    { when: hasHeaders, on: '.panel-header', style: { ...header.style, ...outline(border) } },
    { when: hasHeaders, on: '.preview-toolbar', style: { ...header.style, 'border-color': border } },
    // This button belongs to the panel's body, but is drawn on its header.
    { when: hasHeaders, on: '.panel-body > .info-icon', style: { color: header.palette.ink } },
    { on: '.msg-header', style: panel.inner(theme.colour('WebAppMessageHeaderBackgroundColor')).style },
    {
      when: isSquare,
      on: '.collapsible > .panel-header > button',
      style: {
        '&::after': {
          'inline-size': '16px',
          'block-size': '16px',
          'margin-inline-end': '0',
          'border-width': '1px',
          background: minus,
          rotate: 'none',
          translate: 'none',
        },
      },
    },
    {
      when: isSquare,
      on: '.collapsible.collapsed > .panel-header > button',
      style: { '&::after': { background: `${minus}, ${upright}` } },
    },
  ];
}

function sheetRules(theme: ThemeValues, { page, panel }: BaseAreas): Rule[] {
  const header = page.inner(theme.colour('TrackleafPortalBackgroundColor'));
  // Nested in the header, so its text is judged against the heading's background as seen over the
  // header's.
  const heading = header.inner(
    theme.colour('TrackleafHeadingBackgroundColor'),
    theme.colour('TrackleafHeadingForeColor'),
  );
  // Without a background all three values are undefined, and the box keeps the application's look.
  const statusBox = (key: string): Style => {
    const { background, palette } = panel.inner(theme.colour(key));
    // The tick is a shape, which needs less contrast than text, so white is kept on more
    // backgrounds than it would be for a label.
    const tick = background && readable('white', palette.background, 'shape');
    return { 'background-color': background, color: background && palette.inkSoft, '--on-accent': tick };
  };
  // `kind` is matched anywhere in the class attribute, and options that are not enabled keep their
  // colour.
  const optionText = (kind: string, key: string): Rule => ({
    on: `.options > .enabled[class*="${kind}"] > :is(label, .info-icon)`,
    style: { color: theme.colour(key) },
  });
  // A disabled box also matches one of the two rules before its own, so that rule has to stay
  // last. The heading's zero margin must follow the spread of `padded`, whose negative margin it
  // replaces. The switch's shadow uses `--frozen`, which `pageRules` sets on the body.
  return [
    { on: '.DOZ-md-header', style: { ...padded(header), 'padding-block': header.background && 'var(--space-near)' } },
    { on: '.DOZ-md-header h2', style: { ...padded(heading), 'margin-inline': heading.background && '0' } },
    { on: '.tl-statusbox', style: outline(theme.colour('TrackleafTrackingBorderColor')) },
    { on: '.tl-statusbox:not(.active)', style: statusBox('TrackleafTrackingBackgroundColor') },
    { on: '.tl-statusbox.active', style: statusBox('TrackleafTrackingActiveBackgroundColor') },
    { on: '.tl-statusbox.disable', style: statusBox('TrackleafTrackingFrozenActiveBackgroundColor') },
    { when: theme.is('TrackleafTrackingShape', 'circle'), on: '.tl-statusbox', style: { 'border-radius': '25px' } },
    optionText('freeze', 'TrackleafFrozenColor'),
    optionText('fyeo', 'TrackleafFYEOColor'),
    optionText('tracking', 'TrackleafTrackingColor'),
    { on: '.DOZ-md-methodselect', style: { '--on': theme.colour('TrackleafTrackingColor') } },
    {
      when: theme.isOn('TrackleafSwitchIs3D'),
      on: '.DOZ-Trackleaf .onoffswitch:not(.onoffswitch-readonly)',
      style: { 'box-shadow': 'inset 5px 5px 2px var(--frozen), inset 0 12px 3px 2px rgb(222 222 222 / 50%)' },
    },
  ];
}
