export { Field as LabeledTextInput } from '#/core/ui/form/Field';
