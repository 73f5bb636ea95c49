import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { SearchBar } from '#/core/report/SearchBar';
import type { ReportFilters } from '#/core/report/useReportFilters';
import { SearchedCodes } from '#/core/ui/dialog/ScannedCodes';

/** The search counts once its box is left. The icon leaves the box, or goes there. What is scanned later takes its place. */
export const ReportSearch = ({ filters, placeholder }: { filters: ReportFilters; placeholder: string }) => {
  const [typed, setTyped] = useState(filters.search);
  const box = useRef<TextInput>(null);
  const apply = () => filters.set({ search: typed });
  const onCode = (code: string) => {
    setTyped(code);
    filters.set({ search: code });
  };
  const onPressIcon = () => {
    apply();
    if (box.current?.isFocused()) box.current.blur();
    else box.current?.focus();
  };
  return (
    <>
      <SearchBar {...{ placeholder, onPressIcon }} inputRef={box} value={typed} onChangeText={setTyped} onBlur={apply} />
      <SearchedCodes onCode={onCode} />
    </>
  );
};
