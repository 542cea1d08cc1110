import './look/tokens.css';
import './look/base.css';

export { useAnswer } from './cloud/useAnswer';
export {
  NativeAccountAnchor,
  NativeCommunityAnchor,
  NativePlaybackAnchor,
  NativeSearchAnchor,
} from './host/chrome/NativeFrameAnchor';
export { useNativeChrome } from './host/chrome/useNativeChrome';
export { GlyphIcon, type GlyphName } from './navigation/GlyphIcon';
export { handleRovingKeys } from './navigation/handleRovingKeys';
export type { NavItem } from './navigation/NavItem';
export { NavigationBar } from './navigation/NavigationBar';
export { CommandPalette } from './palette/CommandPalette';
export { Avatar } from './pieces/Avatar';
export { BrandMark } from './pieces/BrandMark';
export { Button } from './pieces/Button';
export { CardGrid } from './pieces/CardGrid';
export { ColorField } from './pieces/ColorField';
export { classNames } from './pieces/classNames';
export { DeletionDialog } from './pieces/DeletionDialog';
export { Details } from './pieces/Details';
export { EmptyState } from './pieces/EmptyState';
export { ErrorBoundary } from './pieces/ErrorBoundary';
export { ErrorLine } from './pieces/ErrorLine';
export { endTyping } from './pieces/endTyping';
export { FileButton } from './pieces/FileButton';
export { FileDropArea } from './pieces/FileDropArea';
export { giveFocus } from './pieces/giveFocus';
export { HoldToConfirmButton } from './pieces/HoldToConfirmButton';
export { IconButton } from './pieces/IconButton';
export { isPlaceKept, KeptPlace } from './pieces/KeptPlace';
export { keepTypedKeys } from './pieces/keepTypedKeys';
export { ListRow } from './pieces/ListRow';
export { Menu, MenuItem } from './pieces/Menu';
export { MenuAt } from './pieces/MenuAt';
export { type ClosingMenu, MenuButton } from './pieces/MenuButton';
export { MenuCheck } from './pieces/MenuCheck';
export { DialogActions, DialogRows, ModalDialog } from './pieces/ModalDialog';
export { NextPart } from './pieces/NextPart';
export { NoticeLine } from './pieces/NoticeLine';
export { NumberField } from './pieces/NumberField';
export { PageHead } from './pieces/PageHead';
export { PageTitle } from './pieces/PageTitle';
export { PageTurner } from './pieces/PageTurner';
export { ProgressBar } from './pieces/ProgressBar';
export { SelectField } from './pieces/SelectField';
export { ShapeGrid, ShapeTile } from './pieces/ShapeTile';
export { Spinner } from './pieces/Spinner';
export { CheckBox, Switch } from './pieces/Switch';
export { scrollingParent } from './pieces/scrollingParent';
export { handOverTyped, selectOnEntry } from './pieces/selectOnEntry';
export { spokenName } from './pieces/spokenName';
export { Tabs } from './pieces/Tabs';
export { TextArea, TextField } from './pieces/TextField';
export { useDocumentTitle } from './pieces/useDocumentTitle';
export { useFocusReturn } from './pieces/useFocusReturn';
export { useIsNear } from './pieces/useIsNear';
export { WayBack } from './pieces/WayBack';
export { usePreferences } from './preferences/usePreferences';
export { GooFilter } from './springs/GooFilter';
export { isReducedMotion, useReducedMotion } from './springs/reducedMotion';
export { SpringAnimator } from './springs/SpringAnimator';
export { useSpring } from './springs/useSpring';
export { createStoreContext } from './state/createStoreContext';
export { remembered } from './state/remembered';
export { TooltipLayer, topmostPlace } from './tooltips/TooltipLayer';
