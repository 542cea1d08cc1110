import '#app/ui';
