export { Field as LabeledTextInput } from '#/core/ui/Field';
